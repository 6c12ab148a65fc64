/*
 * Shows the goal selected in the room navigation and lets it be edited, moved between states and
 * deleted. GoalDetails loads it through useWorkDetail and passes the change function from there
 * down to the fields and the footer, so that edits, status moves and the deletion take one path
 * and share one failure line. Title, target, project and outcome each save by themselves, as a
 * body with a single field. Until the goal is loaded only the frame stands, with its failure and
 * retry.
 */
import { Button } from '@heroui/react';
import { TITLE_MAX, type GoalDetailResponse, type UpdateGoalBody } from '@tovrane/shared/work';
import { Check, Repeat } from 'lucide-react';
import { useCallback } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { deleteGoal, getGoal, updateGoal } from '../../api/work';
import { DayField } from '../../kit/DayField';
import { OptionSelect } from '../../kit/OptionSelect';
import { usePressed } from '../../kit/usePressed';
import { useCrewState } from '../../live/CrewContext';
import { useRoomNavigation } from '../../navigation/NavigationContext';
import { useWorkProjects } from '../../navigation/WorkProjects';
import { useT } from '../../text/translation';
import { goalRateText } from '../goalProgress';
import { projectOptions } from '../workOptions';
import { ConfirmDeleteButton } from './ConfirmDeleteButton';
import { DeliverableList } from './DeliverableList';
import { DetailField, DetailGrid, DetailSection } from './DetailSection';
import { GoalRoutines } from './GoalRoutines';
import { GoalStanding } from './GoalStanding';
import { GoalTasks } from './GoalTasks';
import { InlineTextField } from './InlineTextField';
import { useWorkDetail, type SendChange } from './useWorkDetail';
import { WorkDetailFrame } from './WorkDetailFrame';

/** The open goal: how far it is, and all that works toward it. */
export function GoalDetailsPane() {
  // GoalDetails is mounted only with an id, so its hooks can count on one. The check is against
  // null itself, the value that stands for no open goal.
  const { selectedGoalId } = useRoomNavigation();
  return selectedGoalId === null ? null : <GoalDetails id={selectedGoalId} />;
}

function GoalDetails({ id }: { id: string }) {
  const t = useT();
  const { closeGoal } = useRoomNavigation();
  // The loader is wrapped in useCallback so that it changes with the id and not at each render.
  // The crew's work.goals value goes in beside it, to tie the shown goal to news about goals.
  const {
    detail: goal,
    failure,
    retry,
    change,
  } = useWorkDetail(
    useCallback((client: ApiClient) => getGoal(client, id), [id]),
    useCrewState((crew) => crew.work.goals),
  );
  // Sends only the fields it is given, for example { title } alone, so saving one field doesn't
  // write back an older value of another. The boolean it resolves to tells a text field whether
  // its text was taken.
  const save = (changes: UpdateGoalBody) => change((client) => updateGoal(client, id, changes));

  // The names given to rememberedAs contain the goal's id, which keeps an unsaved title of one
  // goal from turning up in another. The footer is keyed by the id too, so its button state starts
  // afresh with each goal. An outcome is null when there is none, but the field needs a string:
  // null is shown as '', and a field emptied to '' is saved as null.
  return (
    <WorkDetailFrame
      label={t('work.goalDetailsPane.goalDetails')}
      title={t('work.deliverablePane.goal')}
      closeLabel={t('work.goalDetailsPane.closeGoalDetails')}
      onClose={() => closeGoal(id)}
      failure={failure}
      retry={retry}
      footer={goal && <GoalActions key={goal.id} goal={goal} change={change} />}
    >
      {goal && (
        <>
          <div className="-mb-3 flex flex-col gap-1">
            <InlineTextField
              rememberedAs={`title of ${id}`}
              label={t('work.deliverablePane.goal')}
              value={goal.title}
              isRequired
              maxLength={TITLE_MAX}
              onSave={(title) => save({ title })}
              className="text-lg font-semibold"
            />
            <GoalStanding goal={goal} />
          </div>
          <GoalFields goal={goal} save={save} />
          <DetailSection title={t('work.goalDetailsPane.outcome')}>
            <InlineTextField
              rememberedAs={`outcome of ${id}`}
              label={t('work.goalDetailsPane.outcome')}
              placeholder={t('work.goalDetailsPane.whatItLooksLikeWhen')}
              value={goal.outcome ?? ''}
              isMultiline
              onSave={(outcome) => save({ outcome: outcome || null })}
              className="text-sm"
            />
          </DetailSection>
          <GoalTasks tasks={goal.tasks} />
          {goal.series.length > 0 && (
            <DetailSection title={t('work.goalDetailsPane.recurring')}>
              <ul className="flex flex-col gap-1.5 px-2 text-sm">
                {goal.series.map((series) => (
                  <li key={series.seriesId} className="flex items-center gap-2">
                    <Repeat aria-hidden className="size-3.5 shrink-0 text-muted" />
                    <span className="min-w-0 wrap-anywhere">{goalRateText(series, t)}</span>
                    {!series.enabled && (
                      <span className="text-muted">{t('work.goalDetailsPane.stopped')}</span>
                    )}
                  </li>
                ))}
              </ul>
            </DetailSection>
          )}
          <GoalRoutines routines={goal.routines} />
          <DeliverableList deliverables={goal.deliverables} />
        </>
      )}
    </WorkDetailFrame>
  );
}

interface GoalFieldsProps {
  goal: GoalDetailResponse;
  save(changes: UpdateGoalBody): Promise<boolean>;
}

/**
 * The day and the project are saved as soon as they are picked. The result is dropped with void
 * because these controls keep no draft: they show the goal's own values, and a refusal is reported
 * by the frame. The goal's projectId goes to projectOptions along with the list, so the options
 * can take the current project into account.
 */
function GoalFields({ goal, save }: GoalFieldsProps) {
  const t = useT();
  const { projects } = useWorkProjects();
  return (
    <DetailGrid>
      <DetailField caption={t('work.goalDetailsPane.target')}>
        <DayField
          look="inline"
          label={t('work.goalDetailsPane.targetDate')}
          value={goal.targetOn}
          onChange={(targetOn) => void save({ targetOn })}
        />
      </DetailField>
      <DetailField caption={t('work.deliverablePane.project')}>
        <OptionSelect
          look="inline"
          label={t('work.deliverablePane.project')}
          value={goal.projectId}
          options={projectOptions(projects, goal.projectId)}
          noneLabel={t('work.boardState.noProject')}
          onChange={(projectId) => void save({ projectId })}
        />
      </DetailField>
    </DetailGrid>
  );
}

function GoalActions({ goal, change }: { goal: GoalDetailResponse; change: SendChange }) {
  const t = useT();
  const { closeGoal } = useRoomNavigation();
  const { buttonOf } = usePressed();
  // The status serves twice, as the button's name for usePressed and as the value sent.
  // moveTo('ACHIEVED') gives the props of a button called 'ACHIEVED' that sends { status:
  // 'ACHIEVED' }, so two buttons shown together need different statuses.
  const moveTo = (status: GoalDetailResponse['status']) =>
    buttonOf(status, () => change((client) => updateGoal(client, goal.id, { status })));

  // The goal is closed only when the deletion was accepted. After a refusal the pane stays, since
  // its frame is where the failure is shown.
  async function remove() {
    if (await change((client) => deleteGoal(client, goal.id))) closeGoal(goal.id);
  }

  // An active goal can be achieved or abandoned. From any other status the one move offered is
  // back to 'ACTIVE', so an achieved goal has to be reopened before it can be abandoned. Deleting
  // is possible in each status.
  return (
    <footer className="flex flex-wrap items-center gap-2 border-t border-separator p-3">
      {goal.status === 'ACTIVE' ? (
        <>
          <Button size="sm" {...moveTo('ACHIEVED')}>
            <Check />
            {t('work.goalDetailsPane.markAchieved')}
          </Button>
          <Button size="sm" variant="ghost" {...moveTo('ABANDONED')}>
            {t('work.goalDetailsPane.abandon')}
          </Button>
        </>
      ) : (
        <Button size="sm" variant="secondary" {...moveTo('ACTIVE')}>
          {t('work.goalDetailsPane.reopen')}
        </Button>
      )}
      <ConfirmDeleteButton
        label={t('work.goalDetailsPane.delete')}
        consequence={t('work.goalDetailsPane.deleteItsTasksStay')}
        onConfirm={remove}
      />
    </footer>
  );
}
