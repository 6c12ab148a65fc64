import { EndDateSwitch } from './EndDate';
import { ScheduleFields, type ScheduleEditorProps } from './ScheduleFields';
import { TimezonePicker } from './TimezonePicker';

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
