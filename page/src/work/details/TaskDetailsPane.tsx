import { TITLE_MAX, type UpdateTaskBody } from '@tovrane/shared/work';
import { useCallback } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { useLoaded } from '../../api/useLoaded';
import { getTask, getTaskSeries, updateTask } from '../../api/work';
import { useCrew, useCrewState } from '../../live/CrewContext';
import { useRoomNavigation } from '../../navigation/NavigationContext';
import { useT } from '../../text/translation';
import { workFailureText } from '../model/workFailureText';
import { useShortWait } from '../useShortWait';
import { BriefEditor } from './BriefEditor';
import { DeliverableList } from './DeliverableList';
import { DetailSection } from './DetailSection';
import { InlineTextField } from './InlineTextField';
import { SubtaskList } from './SubtaskList';
import { TaskActions } from './TaskActions';
import { TaskActivity } from './TaskActivity';
import { TaskFields, type TaskChoice } from './TaskFields';
import { TaskSeriesSection } from './TaskSeriesSection';
import { useWorkDetail } from './useWorkDetail';
import { WorkDetailFrame } from './WorkDetailFrame';

/** The open task, where everything about it can be changed. */
export function TaskDetailsPane() {
  const { selectedTaskId } = useRoomNavigation();
  return selectedTaskId === null ? null : <TaskDetails id={selectedTaskId} />;
}

function TaskDetails({ id }: { id: string }) {
  const t = useT();
  const { closeTask } = useRoomNavigation();
  const {
    detail: task,
    failure,
    retry,
    change,
    revision,
  } = useWorkDetail(
    useCallback((client: ApiClient) => getTask(client, id), [id]),
    useCrewState((crew) => crew.work.tasks),
  );
  const seriesId = task?.seriesId;
  const { value: series, failure: seriesFailure } = useLoaded(
    useCallback(
      async (client: ApiClient) =>
        typeof seriesId === 'string' ? getTaskSeries(client, seriesId) : seriesId,
      [seriesId],
    ),
    revision,
    useCrew().askAgain,
  );
  // It stands above the rest, which would jump away from under the pointer. Of a task that comes to
  // repeat later, the rest is there already, and somebody may be writing in it.
  const isSeriesAwaited = useShortWait(Boolean(seriesId) && series === undefined && !seriesFailure);
  const save = (changes: UpdateTaskBody) => change((client) => updateTask(client, id, changes));
  /** A text field keeps what was typed; what was chosen shows here. */
  const choose = (changes: TaskChoice) =>
    change((client) => updateTask(client, id, changes), changes);

  return (
    <WorkDetailFrame
      label={t('work.taskDetailsPane.taskDetails')}
      title={t('work.deliverablePane.task')}
      closeLabel={t('work.taskDetailsPane.closeTaskDetails')}
      onClose={() => closeTask(id)}
      failure={failure ?? (seriesFailure && workFailureText(seriesFailure))}
      retry={retry}
      footer={task && <TaskActions key={task.id} task={task} change={change} />}
    >
      {task && (
        <>
          <InlineTextField
            rememberedAs={`title of ${id}`}
            label={t('work.messageWorkDialogs.title')}
            value={task.title}
            isRequired
            maxLength={TITLE_MAX}
            onSave={(title) => save({ title })}
            className="-mb-3 text-lg font-semibold"
          />
          <TaskFields task={task} save={save} choose={choose} />
          {!isSeriesAwaited && (
            <>
              {series && <TaskSeriesSection series={series} taskId={id} change={change} />}
              <DetailSection title={t('work.newTaskDialog.brief')}>
                <BriefEditor taskId={id} brief={task.brief} onSave={(brief) => save({ brief })} />
              </DetailSection>
              {task.parentId === null && (
                <DetailSection
                  title={
                    task.subtasks.total > 0
                      ? t('work.subtasksCount', task.subtasks)
                      : t('work.tasksView.subtasks')
                  }
                >
                  <SubtaskList parentId={id} subtasks={task.subtaskRows} change={change} />
                </DetailSection>
              )}
              <DeliverableList deliverables={task.deliverables} />
              <DetailSection title={t('work.taskDetailsPane.activity')}>
                <TaskActivity task={task} change={change} />
              </DetailSection>
            </>
          )}
        </>
      )}
    </WorkDetailFrame>
  );
}
