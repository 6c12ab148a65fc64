/*
 * Loads the goals for a status and a project, narrows them by the search and shows them as cards.
 * Status and project are part of the request, while the inbox scope and the search words are
 * applied here to what came back. The scope is shared with the other views through navigation;
 * status and search are state of this view and start afresh when it mounts. Making a goal reloads
 * the list and opens the new one.
 */
import { Button } from '@heroui/react';
import { GoalStatusSchema, type GoalStatus } from '@tovrane/shared/work';
import { Plus } from 'lucide-react';
import { useCallback, useState } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { useLoaded } from '../../api/useLoaded';
import { listGoals } from '../../api/work';
import { useCrew, useCrewState } from '../../live/CrewContext';
import { useRoomNavigation } from '../../navigation/NavigationContext';
import { matchesAllWords } from '../../text/matchesAllWords';
import type { MessageKey } from '../../text/messages';
import { useT } from '../../text/translation';
import { chosenOption } from '../frame/filterFields';
import { useProjectById, useWorkScope } from '../frame/useWorkScope';
import { ViewSearch } from '../frame/ViewSearch';
import { WorkFilter } from '../frame/WorkFilter';
import { WorkPane } from '../frame/WorkPane';
import { WorkBody, WorkEmptyState, WorkNoMatch } from '../frame/WorkStates';
import { workFailureText } from '../model/workFailureText';
import { scopeProjectId } from '../model/workScope';
import { GoalCard } from './GoalCard';
import { NewGoalDialog } from './NewGoalDialog';
import { sortGoals } from './sortGoals';

const STATUS_KEYS: Record<GoalStatus, MessageKey> = {
  ACTIVE: 'work.goalDetailsPane.active',
  ACHIEVED: 'work.goalDetailsPane.achieved',
  ABANDONED: 'work.goalDetailsPane.abandoned',
};

/** What the person is after, and how far along it is. */
export function GoalsView() {
  const t = useT();
  const { selectedGoalId, openGoal } = useRoomNavigation();
  const { scope } = useWorkScope();
  const projectById = useProjectById();
  // Null stands for any status, which is a filter of its own: the view starts with ACTIVE.
  const [status, setStatus] = useState<GoalStatus | null>('ACTIVE');
  const [search, setSearch] = useState('');
  const [isAdding, setAdding] = useState(false);

  // For the inbox, the narrowing to goals without a project happens further down, on the loaded
  // list.
  const projectId = scopeProjectId(scope);
  // useCallback gives useLoaded a new function only when status or project changes, not on each
  // render, such as for every letter typed into the search. Until there is a value, goals is an
  // empty list.
  const {
    value: goals = [],
    isCurrent,
    failure,
    reload,
  } = useLoaded(
    useCallback(
      (client: ApiClient) => listGoals(client, { status: status ?? undefined, projectId }),
      [status, projectId],
    ),
    useCrewState((crew) => crew.work.goals),
    useCrew().askAgain,
  );

  // Trimmed once for all uses, so that spaces alone neither count as a filter nor get named as a
  // query.
  const words = search.trim();
  const found = goals.filter(
    (goal) =>
      (scope.kind !== 'inbox' || goal.projectId === null) &&
      matchesAllWords(words, [goal.title, goal.outcome]),
  );
  // Must agree with the defaults of the filter menu: there, too, ACTIVE is no filter and any
  // status is one.
  const isFiltered = scope.kind !== 'all' || status !== 'ACTIVE' || words !== '';

  // An empty result under a filter does not mean that there are no goals, so the invitation to add
  // one is kept for the unfiltered view.
  function content() {
    if (found.length === 0 && isFiltered) return <WorkNoMatch query={words} />;
    if (found.length === 0) {
      return (
        <WorkEmptyState
          view="goals"
          action={
            <Button size="sm" variant="secondary" onPress={() => setAdding(true)}>
              {t('work.goalsView.addAGoal')}
            </Button>
          }
        />
      );
    }
    // Sorting gets the fresh array made by the filter above, not the loaded one.
    return (
      <ul className="grid grid-cols-[repeat(auto-fill,minmax(min(420px,100%),1fr))] gap-3 px-4 pb-4">
        {sortGoals(found).map((goal) => (
          <li key={goal.id}>
            <GoalCard
              goal={goal}
              project={projectById.get(goal.projectId ?? '')}
              isSelected={goal.id === selectedGoalId}
              onOpen={openGoal}
            />
          </li>
        ))}
      </ul>
    );
  }

  // Goals already found stay on show while others load. An empty result waits for isCurrent, so
  // that the view does not claim too early that there is nothing. The dialog stands beside the
  // body, not in it, and so stays mounted whatever the body shows.
  return (
    <WorkPane
      view="goals"
      actions={
        <>
          <ViewSearch
            label={t('work.goalsView.searchGoals')}
            placeholder={t('work.goalsView.searchGoalsByNameOr')}
            value={search}
            onChange={setSearch}
          />
          <WorkFilter
            fields={[
              {
                kind: 'select',
                key: 'status',
                label: t('work.taskDetailsPane.status'),
                defaultValue: 'ACTIVE',
                noneLabel: t('work.goalsView.anyStatus'),
                options: GoalStatusSchema.options.map((id) => ({ id, label: t(STATUS_KEYS[id]) })),
              },
            ]}
            values={{ status }}
            onApply={(applied) => setStatus(chosenOption(applied.status) as GoalStatus | null)}
          />
          <Button size="sm" onPress={() => setAdding(true)}>
            <Plus aria-hidden />
            {t('work.goalsView.newGoal')}
          </Button>
        </>
      }
    >
      <WorkBody
        isLoaded={found.length > 0 || isCurrent}
        // The same goals once more can wait. Others must not pass for those that were asked for.
        failure={failure && !isCurrent ? workFailureText(failure) : undefined}
        onRetry={reload}
      >
        {content()}
      </WorkBody>
      <NewGoalDialog
        isOpen={isAdding}
        onOpenChange={setAdding}
        defaultProjectId={projectId ?? null}
        onCreated={(goalId) => {
          // Not awaited: the new goal opens without waiting for the list.
          void reload();
          // Status, scope and search stay as they are, so the opened goal need not have a card in
          // the list.
          openGoal(goalId);
        }}
      />
    </WorkPane>
  );
}
