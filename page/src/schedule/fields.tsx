// The small fields that a schedule is set with.
import { NumberField, TimeField, ToggleButton, ToggleButtonGroup } from '@heroui/react';
import { Time } from '@internationalized/date';
import { useT } from '../text/translation';
import { weekdayName, weekdayShort } from './calendarNames';
import { skipsMonths, type ScheduleParts } from './scheduleParts';

interface ScheduleTimeFieldProps {
  parts: Pick<ScheduleParts, 'hour' | 'minute'>;
  onChange(time: Pick<ScheduleParts, 'hour' | 'minute'>): void;
}

export function ScheduleTimeField({ parts: { hour, minute }, onChange }: ScheduleTimeFieldProps) {
  const t = useT();
  return (
    <TimeField
      aria-label={t('routines.routineScheduleFields.time')}
      value={new Time(hour, minute)}
      onChange={(time) => time && onChange({ hour: time.hour, minute: time.minute })}
    >
      <TimeField.Group>
        <TimeField.Input>{(segment) => <TimeField.Segment segment={segment} />}</TimeField.Input>
      </TimeField.Group>
    </TimeField>
  );
}

interface WholeNumberFieldProps {
  label: string;
  value: number;
  minimum: number;
  maximum: number;
  isDisabled?: boolean;
  onChange(value: number): void;
}

export const WholeNumberField = ({
  label,
  minimum,
  maximum,
  onChange,
  ...field
}: WholeNumberFieldProps) => (
  <NumberField
    {...field}
    aria-label={label}
    minValue={minimum}
    maxValue={maximum}
    onChange={(value) => Number.isInteger(value) && onChange(value)}
    // Whoever scrolls the form means the form.
    isWheelDisabled
    className="w-28"
  >
    <NumberField.Group>
      <NumberField.DecrementButton />
      <NumberField.Input
        // Enter ends the number, not the form around it.
        onKeyDown={(press) => press.key === 'Enter' && press.preventDefault()}
        className="px-0 text-center"
      />
      <NumberField.IncrementButton />
    </NumberField.Group>
  </NumberField>
);

interface ScheduleMinuteFieldProps {
  minute: number;
  onChange(minute: number): void;
}

export const ScheduleMinuteField = ({ minute, onChange }: ScheduleMinuteFieldProps) => (
  <WholeNumberField
    label={useT()('routines.routineScheduleFields.minutesPastTheHour')}
    value={minute}
    minimum={0}
    maximum={59}
    onChange={onChange}
  />
);

interface ScheduleMonthDayFieldProps {
  day: number;
  onChange(day: number): void;
}

export const ScheduleMonthDayField = ({ day, onChange }: ScheduleMonthDayFieldProps) => (
  <WholeNumberField
    label={useT()('routines.routineScheduleFields.dayOfMonth')}
    value={day}
    minimum={1}
    maximum={31}
    onChange={onChange}
  />
);

interface WeekdayPickerProps {
  days: readonly number[];
  onChange(days: number[]): void;
}

/** Any of the seven, but at least one. */
export const WeekdayPicker = ({ days, onChange }: WeekdayPickerProps) => (
  <ToggleButtonGroup
    aria-label={useT()('routines.routineScheduleFields.repeatOn')}
    size="sm"
    // Seven names take two lines in many languages.
    isDetached
    className="flex-wrap justify-start"
    selectionMode="multiple"
    disallowEmptySelection
    selectedKeys={days}
    onSelectionChange={(keys) => onChange([...keys].map(Number).toSorted((a, b) => a - b))}
  >
    {[0, 1, 2, 3, 4, 5, 6].map((day) => (
      <ToggleButton key={day} id={day} aria-label={weekdayName(day)} className="px-2">
        {weekdayShort(day)}
      </ToggleButton>
    ))}
  </ToggleButtonGroup>
);

/** What a rule for a late day of the month leaves out. */
export function SkippedMonths({ parts }: { parts: ScheduleParts }) {
  const t = useT();
  if (!skipsMonths(parts)) return null;
  return <p className="text-xs text-muted">{t('routines.skippedDays', { day: parts.monthDay })}</p>;
}
