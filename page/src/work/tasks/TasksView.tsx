/*
 * Holds the state of the task view (filters, search, layout, the dialog for a new task) and
 * decides what fills it. Scope and filters form the query for useTasks; the search then narrows
 * the loaded cards here in the page. What remains goes to the board or the list with the same
 * shared props, or gives way to a message when there is nothing to show.
 */
import { Button } from '@heroui/react';
import { useCallback, useDeferredValue, useMemo, useState } from 'react';
import type { GoalWithProgress } from '@tovrane/shared/work';
import { useLoaded } from '../../api/useLoaded';
import { listActiveGoals } from '../../api/work';
import { useCrew, useCrewState } from '../../live/CrewContext';
import { useRoomNavigation } from '../../navigation/NavigationContext';
import { useHasBeen } from '../../store/useHasBeen';
import { useT } from '../../text/translation';
import { NewTaskDialog } from '../dialogs/NewTaskDialog';
import { useProjectById, useWorkScope } from '../frame/useWorkScope';
import { WorkPane } from '../frame/WorkPane';
import { WorkBody, WorkEmptyState, WorkNoMatch } from '../frame/WorkStates';
import { matchesAllWords } from '../../text/matchesAllWords';
import { localDateString } from '../taskDates';
import { scopeProjectId, workScopeQuery } from '../model/workScope';
import type { Layout } from './LayoutSwitch';
import { NewSeries } from './NewSeries';
import { TaskBoard } from './TaskBoard';
import type { TaskFilters } from './TaskFilter';
import { TaskList } from './TaskList';
import { TasksHeader } from './TasksHeader';
import { useTasks } from './useTasks';

/** Drawn anew for each bot whose tasks are asked for. */
export function TasksView() {
  const { tasksBotFilter } = useRoomNavigation();
  // The filters take botId only as their first value, so without a new key a later bot would be
  // ignored. The key also resets the search, the layout and the other filters.
  return <Tasks key={tasksBotFilter} botId={tasksBotFilter} />;
}

/**
 * One lasting array, so that the memoized TasksHeader doesn't get new goals on each draw before
 * they are loaded.
 */
const NO_GOALS: readonly GoalWithProgress[] = [];

function Tasks({ botId }: { botId: string | null }) {
  const t = useT();
  const { selectedTaskId, openTask } = useRoomNavigation();
  const { scope } = useWorkScope();
  const bots = useCrewState((crew) => crew.bots);
  const botById = useMemo(() => new Map(bots.map((bot) => [bot.id, bot])), [bots]);
  const projectById = useProjectById();
  const { value: goals = NO_GOALS } = useLoaded(
    listActiveGoals,
    useCrewState((crew) => crew.work.filing),
    useCrew().askAgain,
  );

  const [layout, setLayout] = useState<Layout>('board');
  const [filters, setFilters] = useState<TaskFilters>({
    goal: null,
    bot: botId,
    status: null,
    groupBy: 'status',
  });
  const [showsAllDone, setShowsAllDone] = useState(false);
  const showAllDone = useCallback(() => setShowsAllDone(true), []);
  const [search, setSearch] = useState('');
  const [isAdding, setAdding] = useState(false);
  // Stays the same function between draws, because TasksHeader is memoized and a new one would
  // draw it again.
  const startAdding = useCallback(() => setAdding(true), []);
  const hasAdded = useHasBeen(isAdding);

  const words = search.trim();
  // Spaces alone don't count as a search. Real words lift the limit from the first letter on,
  // since this looks at words and not at the deferred text.
  const isRecentOnly = !showsAllDone && words === '';
  const { cards, isCurrent, failure, dismissFailure, move, quickAdd, reload } = useTasks(
    {
      ...workScopeQuery(scope),
      goalId: filters.goal ?? undefined,
      assigneeBotId: filters.bot ?? undefined,
    },
    filters.status,
    isRecentOnly,
  );
  // Typing comes first: what is found follows when it can. Without words, everything is there at once.
  const typed = useDeferredValue(words);
  // Going from "ta" to "tax" may give "ta" for a moment, but clearing the field gives an empty
  // string at once, whatever typed still holds.
  const sought = words && typed;
  const found = useMemo(
    () =>
      sought ? cards?.filter(({ title, brief }) => matchesAllWords(sought, [title, brief])) : cards,
    [cards, sought],
  );

  const isUnfiltered =
    scope.kind === 'all' && !filters.goal && !filters.bot && !filters.status && search === '';
  // A result that isn't current doesn't count as empty, nor does one that a scope, filter or
  // search has narrowed.
  const isEmpty = isCurrent && cards?.length === 0 && isUnfiltered;
  // The board has no column for what was cancelled.
  const hasBoard = filters.status !== 'CANCELLED';
  // The layout chosen by the user stays in state, so the board comes back once another status is
  // picked.
  const shownLayout = hasBoard ? layout : 'list';

  const shared = {
    cards: found ?? [],
    botById,
    projectById,
    today: localDateString(),
    selectedTaskId,
    onOpenTask: openTask,
  };

  function content() {
    // Has to come first: an empty view has no cards either and would otherwise say that nothing
    // matches.
    if (isEmpty) {
      return (
        <WorkEmptyState
          view="tasks"
          action={
            <Button size="sm" onPress={startAdding}>
              {t('work.tasksView.addATask')}
            </Button>
          }
        />
      );
    }
    if (shared.cards.length === 0) return <WorkNoMatch query={sought} />;
    if (shownLayout === 'list') return <TaskList {...shared} />;
    return (
      <TaskBoard
        {...shared}
        grouping={filters.groupBy}
        onMove={move}
        onQuickAdd={quickAdd}
        onShowAllDone={isRecentOnly ? showAllDone : undefined}
      />
    );
  }

  // Cards at hand count as loaded even if they aren't current; with none, only a current result
  // does.
  return (
    <WorkPane
      view="tasks"
      isColumn={shownLayout === 'list'}
      actions={
        <TasksHeader
          search={search}
          onSearch={setSearch}
          filters={filters}
          goals={goals}
          onFilter={setFilters}
          layout={shownLayout}
          hasBoard={hasBoard}
          onLayout={setLayout}
          onAdd={isEmpty ? undefined : startAdding}
        />
      }
    >
      <NewSeries isColumn={shownLayout === 'list'} />
      <WorkBody
        isLoaded={shared.cards.length > 0 || isCurrent}
        failure={failure}
        onRetry={reload}
        onDismissFailure={dismissFailure}
      >
        {content()}
      </WorkBody>
      {hasAdded && (
        <NewTaskDialog
          isOpen={isAdding}
          onOpenChange={setAdding}
          goals={goals}
          defaults={{
            projectId: scopeProjectId(scope) ?? null,
            goalId: filters.goal,
            assigneeBotId: filters.bot,
          }}
          onCreated={(taskId) => {
            // The tasks are fetched again even when no id is given. Opening the new task doesn't
            // wait for that.
            void reload();
            if (taskId !== null) openTask(taskId);
          }}
        />
      )}
    </WorkPane>
  );
}
