import { Calendar, DateField, DatePicker } from '@heroui/react';
import { parseDate, type CalendarDate } from '@internationalized/date';
import { useRef, useState, type KeyboardEvent } from 'react';
import { I18nProvider } from 'react-aria-components/I18nProvider';
import { flushSync } from 'react-dom';
import { regionalLocale } from '../text/regionalLocale';
import { useLocale } from '../text/translation';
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
  'h-8 border-transparent bg-transparent text-inherit shadow-none transition-colors data-hovered:bg-default';

const CHANGING_KEYS = ['Backspace', 'Delete', 'ArrowUp', 'ArrowDown'];

/** A day, typed or found in a calendar, as the person's region writes it. */
export function DayField(props: DayFieldProps) {
  const region = regionalLocale(useLocale(), navigator.languages);
  const field = <Day {...props} />;
  return region ? <I18nProvider locale={region}>{field}</I18nProvider> : field;
}

function Day({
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
  const isTyped = useRef(false);
  const takeBack = () => setShown({ value, day: dayOf(value) });

  function tell(day: CalendarDate | null) {
    isTyped.current = false;
    const text = day && withFullYear(day)?.toString();
    if (text === undefined || (text === null && isRequired)) takeBack();
    else if (text !== value) onChange(text);
  }

  function onKeyDownCapture(press: KeyboardEvent<HTMLElement>) {
    const { key, currentTarget } = press;
    if (key === 'Enter') tell(shown.day);
    else if (key === 'Escape' && isTyped.current) {
      press.stopPropagation();
      isTyped.current = false;
      flushSync(() => {
        takeBack();
        setVisits(visits + 1);
      });
      currentTarget.querySelector<HTMLElement>('[role=spinbutton]')?.focus();
    } else if (key.length === 1 || CHANGING_KEYS.includes(key)) isTyped.current = true;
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
        className={look === 'inline' ? INLINE : 'h-9.5'}
        // On the way down: the segments keep every key to themselves.
        onKeyDownCapture={onKeyDownCapture}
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

/** Whoever types "27" means 2027. Of "202", nobody knows. */
function withFullYear(day: CalendarDate): CalendarDate | undefined {
  if (day.year < 100) return day.add({ years: 2000 });
  return day.year < 1000 ? undefined : day;
}
