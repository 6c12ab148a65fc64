import { Button } from '@heroui/react';
import type { TaskSeriesDetailResponse, UpdateTaskSeriesBody } from '@tovrane/shared/work';
import { Repeat } from 'lucide-react';
import { Button as PlainButton } from 'react-aria-components/Button';
import { updateTaskSeries } from '../../api/work';
import { FailureLine } from '../../kit/FailureLine';
import { usePressed } from '../../kit/usePressed';
import { useRoomNavigation } from '../../navigation/NavigationContext';
import { describeCron } from '../../schedule/describeCron';
import { ScheduleEditor } from '../../schedule/ScheduleEditor';
import type { Schedule } from '../../schedule/scheduleParts';
import { scheduleProblem } from '../../schedule/scheduleProblem';
import { useT } from '../../text/translation';
import { taskStatusLabel } from '../model/taskStatus';
import { shortDateLabel } from '../taskDates';
import { DetailSection } from './DetailSection';
import { useEdit } from './useEdit';
import type { SendChange } from './useWorkDetail';

const OCCURRENCES_SHOWN = 10;

interface TaskSeriesSectionProps {
  series: TaskSeriesDetailResponse;
  /** The occurrence that is open. */
  taskId: string;
  change: SendChange;
}

/** How a task repeats, and how its other occurrences went. */
export function TaskSeriesSection({ series, taskId, change }: TaskSeriesSectionProps) {
  const t = useT();
  const { id, cron, timezone, endsOn, enabled } = series;
  const stored: Schedule = { cron, timezone, endsOn };
  const edit = useEdit(`schedule of ${id}`, stored);
  const problem = scheduleProblem(edit.value, stored, t);

  const { buttonOf, stateOf } = usePressed();
  const send = (changes: UpdateTaskSeriesBody) =>
    change((client) => updateTaskSeries(client, id, changes));
  const save = () => edit.save((schedule) => send({ ...schedule, enabled: true }));

  return (
    <DetailSection title={t('work.taskDetailsPane.repeats')}>
      <p className="flex items-center gap-2 px-2 text-sm">
        <Repeat aria-hidden className="size-3.5 shrink-0 text-muted" />
        {enabled ? (
          <span>
            {describeCron(cron, t)} <span className="text-muted">({timezone})</span>
          </span>
        ) : (
          t('work.taskDetailsPane.stopped')
        )}
      </p>
      {edit.isOpen ? (
        <div className="flex flex-col gap-4 rounded-2xl bg-surface p-3 shadow-surface">
          <ScheduleEditor
            schedule={edit.value}
            onChange={(changes) => edit.change({ ...edit.value, ...changes })}
          />
          <p className="text-xs text-muted">
            {t('work.taskDetailsPane.changesApplyToFutureCopies')}
          </p>
          {edit.isOutdated && <FailureLine text={t('api.apiError.thatChangedInTheMeantime')} />}
          <FailureLine text={problem} />
          <div className="flex justify-end gap-2">
            <Button size="sm" variant="ghost" {...stateOf('cancel')} onPress={edit.cancel}>
              {t('work.goalsView.cancel')}
            </Button>
            <Button size="sm" {...buttonOf('save', save, problem === null)}>
              {t('work.messageWorkDialogs.save')}
            </Button>
          </div>
        </div>
      ) : (
        <div className="flex flex-wrap gap-2 px-2">
          <Button size="sm" variant="tertiary" onPress={edit.open}>
            {t('work.taskDetailsPane.editSchedule')}
          </Button>
          <Button
            size="sm"
            variant="ghost"
            {...buttonOf('switch', () => send({ enabled: !enabled }))}
          >
            {t(enabled ? 'work.taskDetailsPane.stopRepeating' : 'work.taskDetailsPane.resume')}
          </Button>
        </div>
      )}
      <Occurrences occurrences={series.occurrences} taskId={taskId} />
    </DetailSection>
  );
}

function Occurrences({
  occurrences,
  taskId,
}: Pick<TaskSeriesDetailResponse, 'occurrences'> & { taskId: string }) {
  const t = useT();
  const { openTask } = useRoomNavigation();
  return (
    <ul>
      {occurrences.slice(0, OCCURRENCES_SHOWN).map(({ id, occursOn, status }) => (
        <li key={id} aria-current={id === taskId || undefined} className="group/occurrence">
          <PlainButton
            onPress={() => openTask(id)}
            className="flex h-8 w-full cursor-(--cursor-interactive) items-center justify-between rounded-lg px-2 text-sm outline-focus transition-colors group-aria-[current]/occurrence:bg-accent-soft group-aria-[current]/occurrence:**:text-accent-soft-foreground data-focus-visible:outline-2 data-hovered:bg-default"
          >
            <span>{occursOn && shortDateLabel(occursOn)}</span>
            <span
              className={`text-xs ${status === 'DONE' ? 'text-success' : status === 'TODO' ? 'text-muted' : ''}`}
            >
              {taskStatusLabel(status, t)}
            </span>
          </PlainButton>
        </li>
      ))}
    </ul>
  );
}
