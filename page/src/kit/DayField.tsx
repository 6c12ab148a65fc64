import { Calendar, DateField, DatePicker } from '@heroui/react';
import { parseDate, type CalendarDate } from '@internationalized/date';
import { useState } from 'react';
import { joinClasses } from './classNames';

interface DayFieldProps {
  /** Read out only: whoever shows the field draws its caption. */
  label: string;
  /** As the orchestrator writes days, "2027-03-09". */
  value: string | null;
  /** Told once a day is complete: chosen in the calendar, or typed and left. */
  onChange(day: string | null): void;
  minimum?: string;
  /** Left empty, it takes its old day back. */
  isRequired?: boolean;
  isDisabled?: boolean;
  className?: string;
  /** `inline` reads as part of the line it stands in. */
  look?: 'default' | 'inline';
}

const INLINE =
  'border-transparent bg-transparent shadow-none transition-colors data-hovered:bg-default';

/** A day, typed or found in a calendar. */
export function DayField({
  label,
  value,
  onChange,
  minimum,
  isRequired = false,
  isDisabled,
  className,
  look = 'default',
}: DayFieldProps) {
  const [shown, setShown] = useState({ value, day: dayOf(value) });
  if (shown.value !== value) setShown({ value, day: dayOf(value) });
  const [isOpen, setOpen] = useState(false);
  const [visits, setVisits] = useState(0);

  function tell(day: CalendarDate | null) {
    const text = day && withFullYear(day).toString();
    if (text === null && isRequired) setShown({ value, day: dayOf(value) });
    else if (text !== value) onChange(text);
  }

  return (
    <DatePicker
      aria-label={label}
      value={shown.day}
      minValue={dayOf(minimum)}
      isDisabled={isDisabled}
      isOpen={isOpen}
      onOpenChange={setOpen}
      onChange={(day) => {
        setShown({ value, day });
        // A year being typed is a complete day after each of its digits.
        if (isOpen) tell(day);
      }}
      onBlur={() => {
        tell(shown.day);
        setVisits(visits + 1);
      }}
      className={className}
    >
      <DateField.Group
        fullWidth
        className={joinClasses(look === 'inline' && INLINE)}
        // On the way down: the segments keep every key to themselves.
        onKeyDownCapture={({ key }) => key === 'Enter' && tell(shown.day)}
      >
        {/* Drawn anew after each visit: half a day would look as if it were saved. */}
        <DateField.Input key={visits} className={joinClasses(look === 'inline' && 'ps-2')}>
          {(segment) => <DateField.Segment segment={segment} />}
        </DateField.Input>
        <DateField.Suffix className={joinClasses(look === 'inline' && 'me-2')}>
          <DatePicker.Trigger>
            <DatePicker.TriggerIndicator />
          </DatePicker.Trigger>
        </DateField.Suffix>
      </DateField.Group>
      <DatePicker.Popover>
        <Calendar aria-label={label}>
          <Calendar.Header>
            <Calendar.YearPickerTrigger>
              <Calendar.YearPickerTriggerHeading />
              <Calendar.YearPickerTriggerIndicator />
            </Calendar.YearPickerTrigger>
            <Calendar.NavButton slot="previous" />
            <Calendar.NavButton slot="next" />
          </Calendar.Header>
          <Calendar.Grid>
            <Calendar.GridHeader>
              {(day) => <Calendar.HeaderCell>{day}</Calendar.HeaderCell>}
            </Calendar.GridHeader>
            <Calendar.GridBody>{(date) => <Calendar.Cell date={date} />}</Calendar.GridBody>
          </Calendar.Grid>
          <Calendar.YearPickerGrid>
            <Calendar.YearPickerGridBody>
              {({ year }) => <Calendar.YearPickerCell year={year} />}
            </Calendar.YearPickerGridBody>
          </Calendar.YearPickerGrid>
        </Calendar>
      </DatePicker.Popover>
    </DatePicker>
  );
}

function dayOf(text: string | null | undefined): CalendarDate | null {
  try {
    return text ? parseDate(text) : null;
  } catch {
    return null;
  }
}

/** Whoever types "27" means 2027. */
const withFullYear = (day: CalendarDate) => (day.year < 100 ? day.add({ years: 2000 }) : day);
