/*
 * Draws the pickers that file a deliverable: its review state, task, goal and project. Nothing
 * picked is held here: each picker shows what the deliverable carries and hands its new value to
 * onFile as a change of just that one field. A pick therefore shows once the parent passes in a
 * changed deliverable. Tasks and goals are asked for on mounting, and titledOptions turns either
 * answer, finished or not, into options.
 */
import type {
  DeliverableReviewState,
  DeliverableView,
  TitledRef,
  UpdateDeliverableBody,
} from '@tovrane/shared/work';
import type { ApiClient } from '../../api/ApiClient';
import { listActiveGoals, listTasks } from '../../api/work';
import { OptionSelect, type SelectableOption } from '../../kit/OptionSelect';
import { useAnswer } from '../../live/useAnswer';
import { useWorkProjects } from '../../navigation/WorkProjects';
import type { MessageKey } from '../../text/messages';
import { useT } from '../../text/translation';
import { projectOption } from '../workOptions';
import { DetailField, DetailGrid } from './DetailSection';

/**
 * The order here is the order in the picker. Keys stand in place of texts because translating
 * needs t, which exists only while rendering.
 */
const REVIEW_STATES: readonly [DeliverableReviewState, MessageKey][] = [
  ['READY', 'work.deliverablePane.reviewReady'],
  ['REVIEWED', 'work.deliverablePane.reviewReviewed'],
  ['ARCHIVED', 'work.deliverablePane.reviewArchived'],
];

/**
 * Declared outside the component so that useAnswer gets the same function at each render. Only the
 * client is passed on, so no further argument can reach listTasks.
 */
const listOpenTasks = (client: ApiClient) => listTasks(client);

interface DeliverableFilingProps {
  deliverable: DeliverableView;
  onFile(changes: UpdateDeliverableBody): void;
}

/** Where a deliverable belongs, and whether somebody has looked at it. */
export function DeliverableFiling({ deliverable, onFile }: DeliverableFilingProps) {
  const t = useT();
  const { projects } = useWorkProjects();
  const tasks = useAnswer(listOpenTasks);
  const goals = useAnswer(listActiveGoals);
  return (
    <DetailGrid>
      <DetailField caption={t('work.deliverablePane.reviewState')}>
        <OptionSelect
          look="inline"
          label={t('work.deliverablePane.reviewState')}
          value={deliverable.reviewState}
          options={REVIEW_STATES.map(([id, key]) => ({ id, label: t(key) }))}
          onChange={(state) => onFile({ reviewState: state as DeliverableReviewState })}
        />
      </DetailField>
      <DetailField caption={t('work.deliverablePane.task')}>
        <OptionSelect
          look="inline"
          label={t('work.deliverablePane.task')}
          value={deliverable.taskId}
          options={titledOptions(deliverable.task, tasks)}
          noneLabel={t('work.deliverablePane.noTask')}
          onChange={(taskId) => onFile({ taskId })}
        />
      </DetailField>
      <DetailField caption={t('work.deliverablePane.goal')}>
        <OptionSelect
          look="inline"
          label={t('work.deliverablePane.goal')}
          value={deliverable.goalId}
          options={titledOptions(deliverable.goal, goals)}
          noneLabel={t('work.deliverablePane.noGoal')}
          onChange={(goalId) => onFile({ goalId })}
        />
      </DetailField>
      <DetailField caption={t('work.deliverablePane.project')}>
        <OptionSelect
          look="inline"
          label={t('work.deliverablePane.project')}
          value={deliverable.projectId}
          options={projects.map(projectOption)}
          noneLabel={t('work.boardState.noProject')}
          onChange={(projectId) => onFile({ projectId })}
        />
      </DetailField>
    </DetailGrid>
  );
}

/** What is listed, after the deliverable's own when that has been closed since. */
function titledOptions(
  own: TitledRef | null,
  answer: readonly TitledRef[] | 'loading' | 'unavailable',
): SelectableOption[] {
  // While the answer is still a word such as 'loading', it counts as an empty list, so the
  // deliverable's own task or goal can still be shown by its title.
  const listed = typeof answer === 'string' ? [] : answer;
  // With no own entry there is nothing to add. With own id 7 and listed ids 3 and 5 the options
  // are 7, 3, 5; with 3, 5 and 7 listed they stay as they are, so 7 isn't offered twice.
  const isListed = !own || listed.some(({ id }) => id === own.id);
  return (isListed ? listed : [own, ...listed]).map(({ id, title }) => ({ id, label: title }));
}
