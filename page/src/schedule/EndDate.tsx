import { Radio, RadioGroup } from '@heroui/react';
import { CaptionedField } from '../kit/CaptionedField';
import { DayField } from '../kit/DayField';
import { Switch } from '../kit/Switch';
import { useT } from '../text/translation';
import { isKnownZone, todayInZone, tomorrowInZone } from './zoneDates';

interface EndDateProps {
  endsOn: string | null;
  timezone: string;
  onChange(endsOn: string | null): void;
}

/** Whether a schedule ends, and on which day. */
export function EndDateSwitch({ endsOn, timezone, onChange }: EndDateProps) {
  const t = useT();
  const isEnding = endsOn !== null;
  return (
    <CaptionedField caption={t('routines.routineScheduleFields.ends')}>
      <div className="flex min-h-9 flex-wrap items-center gap-3">
        <Switch
          aria-label={t('routines.routineScheduleFields.endOnADate')}
          isSelected={isEnding}
          onChange={(isOn) => onChange(isOn ? tomorrowInZone(knownZone(timezone)) : null)}
          className="text-sm"
        >
          {t(
            isEnding
              ? 'routines.routineScheduleFields.endsOn'
              : 'routines.routineScheduleFields.neverEnds',
          )}
        </Switch>
        {isEnding && <EndDatePicker endsOn={endsOn} timezone={timezone} onChange={onChange} />}
      </div>
    </CaptionedField>
  );
}

/** The same as two choices, for a dialog. */
export function EndDateRadios({ endsOn, timezone, onChange }: EndDateProps) {
  const t = useT();
  const tomorrow = tomorrowInZone(knownZone(timezone));
  return (
    <CaptionedField caption={t('routines.routineScheduleFields.ends')}>
      <RadioGroup
        aria-label={t('routines.routineScheduleFields.ends')}
        value={endsOn === null ? 'never' : 'date'}
        onChange={(choice) => onChange(choice === 'never' ? null : (endsOn ?? tomorrow))}
        className="gap-2"
      >
        <EndDateRadio value="never" label={t('routines.routineScheduleFields.neverEnds')} />
        <div className="flex flex-wrap items-center gap-3">
          <EndDateRadio value="date" label={t('routines.routineScheduleFields.ends')} />
          <EndDatePicker
            endsOn={endsOn ?? tomorrow}
            timezone={timezone}
            isDisabled={endsOn === null}
            onChange={onChange}
          />
        </div>
      </RadioGroup>
    </CaptionedField>
  );
}

const EndDateRadio = ({ value, label }: { value: string; label: string }) => (
  <Radio value={value} className="mt-0">
    <Radio.Content className="text-sm">
      <Radio.Control>
        <Radio.Indicator />
      </Radio.Control>
      {label}
    </Radio.Content>
  </Radio>
);

interface EndDatePickerProps extends EndDateProps {
  isDisabled?: boolean;
}

const EndDatePicker = ({ endsOn, timezone, isDisabled, onChange }: EndDatePickerProps) => (
  <DayField
    label={useT()('routines.routineScheduleFields.endDate')}
    value={endsOn}
    minimum={todayInZone(knownZone(timezone))}
    isRequired
    isDisabled={isDisabled}
    onChange={onChange}
  />
);

/** The form around tells of a zone that this platform doesn't know; until then it has days too. */
const knownZone = (timezone: string) => (isKnownZone(timezone) ? timezone : 'UTC');
