/*
 * Lets the person build a repeat from a unit, a frequency and, where the unit has them, weekdays,
 * a day of the month and a time. The editor works on its own copy of the parts and derives the
 * cron text from them on each render. That text drives the rest: while it is null the form counts
 * as incomplete and no description is shown. Confirming hands the cron text and the end date to
 * the parent; nothing reaches it before that.
 */
import { useState } from 'react';
import { CaptionedField } from '../kit/CaptionedField';
import { DialogForm } from '../kit/DialogForm';
import { OptionSelect } from '../kit/OptionSelect';
import { RequestDialog } from '../kit/RequestDialog';
import type { MessageKey } from '../text/messages';
import { useT } from '../text/translation';
import { customScheduleCron } from './cron';
import { describeCron } from './describeCron';
import { EndDateRadios } from './EndDate';
import {
  ScheduleMonthDayField,
  ScheduleTimeField,
  SkippedMonths,
  WeekdayPicker,
  WholeNumberField,
} from './fields';
import {
  FREQUENCY_STEPS,
  snapFrequency,
  type RepeatUnit,
  type Schedule,
  type ScheduleParts,
} from './scheduleParts';

/**
 * What the editor starts from. It takes the schedule as parts, but gives it back as cron text.
 */
export interface CustomRepeat {
  parts: ScheduleParts;
  endsOn: string | null;
}

/**
 * The menu shows the units in this order. Each RepeatUnit needs an entry, because the hint is
 * looked up by unit with no fallback. The entries hold message keys, so the texts are translated
 * at render time.
 */
const REPEAT_UNIT_OPTIONS: readonly {
  id: RepeatUnit;
  labelKey: MessageKey;
  hintKey: MessageKey;
}[] = [
  {
    id: 'minutes',
    labelKey: 'routines.unit.minutes',
    hintKey: 'routines.routineScheduleFields.stepsThroughIntervalsThatDivide',
  },
  {
    id: 'hours',
    labelKey: 'routines.unit.hours',
    hintKey: 'routines.routineScheduleFields.stepsThroughIntervalsThatDivide2',
  },
  {
    id: 'days',
    labelKey: 'routines.unit.days',
    hintKey: 'routines.routineScheduleFields.routinesCanRepeatEveryDay',
  },
  {
    id: 'weeks',
    labelKey: 'routines.unit.weeks',
    hintKey: 'routines.routineScheduleFields.routinesCanRepeatEveryWeek',
  },
  {
    id: 'months',
    labelKey: 'routines.unit.months',
    hintKey: 'routines.routineScheduleFields.stepsThroughIntervalsThatDivide3',
  },
];

interface EditorProps {
  start: CustomRepeat;
  timezone: string;
  /**
   * The timezone is not among the changes: it is used for the end date here and cannot be edited.
   */
  onConfirm(changes: Pick<Schedule, 'cron' | 'endsOn'>): void;
}

/**
 * Replaces the editor's `start` with one that may be null. The editor itself is rendered with the
 * opened request, so it does not have to handle a closed dialog.
 */
interface CustomRepeatDialogProps extends Omit<EditorProps, 'start'> {
  /** The dialog is open while there is one. */
  start: CustomRepeat | null;
  onClose(): void;
}

/** Every so many hours, days or months: what the menu has no word for. */
export const CustomRepeatDialog = ({ start, onClose, ...editor }: CustomRepeatDialogProps) => (
  <RequestDialog request={start} onClose={onClose} size="md">
    {(opened) => <CustomRepeatEditor start={opened} {...editor} />}
  </RequestDialog>
);

function CustomRepeatEditor({ start, timezone, onConfirm }: EditorProps) {
  const t = useT();
  // `start` is read at mount only. If the prop changes later, the edits stay as they are, and
  // cancelling simply discards this copy.
  const [parts, setParts] = useState(start.parts);
  const [endsOn, setEndsOn] = useState(start.endsOn);
  // Merges into the parts of the current render, so a control should pass all its changes in one
  // call: a second call in the same event would overwrite the first. Fields that are hidden keep
  // their values, so going from weeks to months and back finds the same weekdays.
  const change = (changes: Partial<ScheduleParts>) => setParts({ ...parts, ...changes });
  const { unit, frequency } = parts;
  // Must be non-empty and ascending, since the first and last steps become the field's bounds. A
  // unit with a single step gets a disabled field. The typed number goes through `snapFrequency`
  // with the previous one before it is stored, and choosing another unit resets it to 1, as a step
  // of one unit may not exist in the next.
  const steps = FREQUENCY_STEPS[unit];
  // Null when the parts give no schedule. The confirm action checks for it again, which also
  // narrows the type for `onConfirm`.
  const cron = customScheduleCron(parts);
  // Minutes and hours repeat within the day, so they take no time of day. Weeks and months add
  // their own day field beside the time.
  const hasTime = unit === 'days' || unit === 'weeks' || unit === 'months';

  // The end date is offered for every unit, as it is kept apart from the cron text. The
  // description sits in a polite live region, so a screen reader reads out the new wording after a
  // change.
  return (
    <DialogForm
      title={t('routines.routineScheduleFields.customRepeat2')}
      label={t('routines.routineScheduleFields.customRepeat')}
      ignoresEnter
      cancelLabel={t('routines.routineScheduleFields.cancel')}
      actionLabel={t('routines.routineScheduleFields.confirm')}
      isIncomplete={cron === null}
      onAction={async () => void (cron !== null && onConfirm({ cron, endsOn }))}
    >
      <div className="flex flex-col gap-4 text-foreground">
        <CaptionedField caption={t('routines.routineScheduleFields.repetitionFrequency')}>
          <div className="flex items-center gap-2">
            <WholeNumberField
              label={t('routines.routineScheduleFields.repeatEvery')}
              value={frequency}
              minimum={steps[0]!}
              maximum={steps.at(-1)!}
              isDisabled={steps.length === 1}
              onChange={(value) => change({ frequency: snapFrequency(unit, value, frequency) })}
            />
            <OptionSelect
              label={t('routines.routineScheduleFields.repeatUnit')}
              value={unit}
              options={REPEAT_UNIT_OPTIONS.map(({ id, labelKey }) => ({ id, label: t(labelKey) }))}
              onChange={(id) => change({ unit: id as RepeatUnit, frequency: 1 })}
              className="min-w-32"
            />
          </div>
          <p className="text-xs text-muted">
            {t(REPEAT_UNIT_OPTIONS.find(({ id }) => id === unit)!.hintKey)}
          </p>
        </CaptionedField>
        {hasTime && (
          <div className="flex flex-wrap gap-x-4 gap-y-3">
            {unit === 'weeks' && (
              <CaptionedField caption={t('routines.label.on')}>
                <WeekdayPicker
                  days={parts.weekdays}
                  onChange={(weekdays) => change({ weekdays })}
                />
              </CaptionedField>
            )}
            {unit === 'months' && (
              <CaptionedField caption={t('routines.routineScheduleFields.onDay')}>
                <ScheduleMonthDayField
                  day={parts.monthDay}
                  onChange={(monthDay) => change({ monthDay })}
                />
              </CaptionedField>
            )}
            <CaptionedField caption={t('routines.label.at')}>
              <ScheduleTimeField parts={parts} onChange={change} />
            </CaptionedField>
          </div>
        )}
        <EndDateRadios endsOn={endsOn} timezone={timezone} onChange={setEndsOn} />
        {cron !== null && (
          <div aria-live="polite" className="flex flex-col gap-1 text-sm text-muted">
            {describeCron(cron, t)}
            <SkippedMonths parts={parts} />
          </div>
        )}
      </div>
    </DialogForm>
  );
}
