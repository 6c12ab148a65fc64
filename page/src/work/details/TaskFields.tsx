import type { TaskCard, TaskStatus, UpdateTaskBody } from '@tovrane/shared/work';
import { useLoaded } from '../../api/useLoaded';
import { listGoals } from '../../api/work';
import { DayField } from '../../kit/DayField';
import { OptionSelect } from '../../kit/OptionSelect';
import { useCrew, useCrewState } from '../../live/CrewContext';
import { useWorkProjects } from '../../navigation/WorkProjects';
import { useT } from '../../text/translation';
import { TASK_STATUS_OPTIONS, taskStatusLabel } from '../model/taskStatus';
import { isOverdue, localDateString } from '../taskDates';
import { TaskStatusMark } from '../TaskStatusMark';
import { projectOptions, useBotOptions } from '../workOptions';
import { DetailField, DetailGrid } from './DetailSection';
import { InlineTextField } from './InlineTextField';

export type TaskChoice = Partial<
  Pick<TaskCard, 'status' | 'assigneeBotId' | 'projectId' | 'goalId' | 'dueOn'>
>;

interface TaskFieldsProps {
  task: TaskCard;
  save(changes: UpdateTaskBody): Promise<boolean>;
  choose(choice: TaskChoice): Promise<boolean>;
}

/** How a task stands, whose it is and where it belongs. */
export function TaskFields({ task, save, choose }: TaskFieldsProps) {
  const t = useT();
  const botOptions = useBotOptions();
  const { projects } = useWorkProjects();
  const { value: goals = [] } = useLoaded(
    listGoals,
    useCrewState((crew) => crew.work.filing),
    useCrew().askAgain,
  );
  const assigneeIsKnown = botOptions.some(({ id }) => id === task.assigneeBotId);

  return (
    <DetailGrid>
      <DetailField caption={t('work.taskDetailsPane.status')}>
        <OptionSelect
          look="inline"
          label={t('work.taskDetailsPane.status')}
          value={task.status}
          options={TASK_STATUS_OPTIONS.map((id) => ({
            id,
            label: taskStatusLabel(id, t),
            adornment: <TaskStatusMark status={id} />,
          }))}
          onChange={(status) => void choose({ status: status as TaskStatus })}
        />
      </DetailField>
      {task.status === 'BLOCKED' && (
        <DetailField caption={t('work.taskDetailsPane.why')}>
          <InlineTextField
            rememberedAs={`reason of ${task.id}`}
            label={t('work.taskDetailsPane.blockedReason')}
            placeholder={t('work.taskDetailsPane.whatItIsWaitingOn')}
            value={task.blockedReason ?? ''}
            onSave={(reason) => save({ blockedReason: reason || null })}
            className="text-sm"
          />
        </DetailField>
      )}
      <DetailField caption={t('work.newTaskDialog.assignee')}>
        <OptionSelect
          look="inline"
          label={t('work.newTaskDialog.assignee')}
          value={assigneeIsKnown ? task.assigneeBotId : null}
          options={botOptions}
          noneLabel={t('work.newTaskDialog.youUnassigned')}
          onChange={(assigneeBotId) => void choose({ assigneeBotId })}
        />
      </DetailField>
      {task.parentId === null && (
        <>
          <DetailField caption={t('work.deliverablePane.project')}>
            <OptionSelect
              look="inline"
              label={t('work.deliverablePane.project')}
              value={task.projectId}
              options={projectOptions(projects, task.projectId)}
              noneLabel={t('work.tasksView.inbox')}
              onChange={(projectId) => void choose({ projectId })}
            />
          </DetailField>
          <DetailField caption={t('work.deliverablePane.goal')}>
            <OptionSelect
              look="inline"
              label={t('work.deliverablePane.goal')}
              value={task.goalId}
              options={goals.map(({ id, title }) => ({ id, label: title }))}
              noneLabel={t('work.deliverablePane.noGoal')}
              onChange={(goalId) => void choose({ goalId })}
            />
          </DetailField>
        </>
      )}
      <DetailField caption={t('work.newTaskDialog.due')}>
        <DayField
          look="inline"
          label={t('work.taskDetailsPane.dueDate')}
          value={task.dueOn}
          onChange={(dueOn) => void choose({ dueOn })}
          className={isOverdue(task, localDateString()) ? 'text-danger' : ''}
        />
      </DetailField>
    </DetailGrid>
  );
}
