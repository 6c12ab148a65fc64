import { EndDateSwitch } from './EndDate';
import { ScheduleFields } from './ScheduleFields';
import type { Schedule } from './scheduleParts';
import { TimezonePicker } from './TimezonePicker';

export interface ScheduleEditorProps {
  schedule: Schedule;
  onChange(changes: Partial<Schedule>): void;
}

/** When something repeats, in which zone, and until when. */
export const ScheduleEditor = ({ schedule, onChange }: ScheduleEditorProps) => (
  <div className="flex flex-col gap-4">
    <ScheduleFields schedule={schedule} onChange={onChange} />
    <TimezonePicker value={schedule.timezone} onChange={(timezone) => onChange({ timezone })} />
    <EndDateSwitch
      endsOn={schedule.endsOn}
      timezone={schedule.timezone}
      onChange={(endsOn) => onChange({ endsOn })}
    />
  </div>
);
