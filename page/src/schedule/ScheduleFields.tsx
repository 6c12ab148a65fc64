import { Button, Dropdown, Separator } from '@heroui/react';
import { ChevronDown, Plus, Repeat } from 'lucide-react';
import { useRef, useState, type ReactNode } from 'react';
import { CaptionedField } from '../kit/CaptionedField';
import type { MessageKey } from '../text/messages';
import { useT } from '../text/translation';
import { customScheduleCron, presetCron, scheduleFromCron } from './cron';
import { CustomRepeatDialog, type CustomRepeat } from './CustomRepeatDialog';
import { describeCron } from './describeCron';
import {
  ScheduleMinuteField,
  ScheduleMonthDayField,
  ScheduleTimeField,
  SkippedMonths,
  WeekdayPicker,
} from './fields';
import {
  SCHEDULE_PRESETS,
  type RepeatUnit,
  type Schedule,
  type SchedulePreset,
  type ScheduleParts,
} from './scheduleParts';

export interface ScheduleEditorProps {
  schedule: Schedule;
  onChange(changes: Partial<Schedule>): void;
}

const CUSTOM = 'custom';

function scheduleChoiceLabel(choice: ScheduleParts['choice']): MessageKey {
  if (choice === 'none') return 'routines.routineScheduleFields.addSchedule';
  const preset = SCHEDULE_PRESETS.find(({ id }) => id === choice);
  return preset?.labelKey ?? 'routines.routineScheduleFields.custom';
}

/** How often something happens, and when. */
export function ScheduleFields({ schedule, onChange }: ScheduleEditorProps) {
  const t = useT();
  const menuButton = useRef<HTMLButtonElement>(null);
  const [customRepeat, setCustomRepeat] = useState<CustomRepeat | null>(null);
  const parts = scheduleFromCron(schedule.cron);
  const { choice } = parts;
  const isEmpty = choice === 'none';
  const preset = SCHEDULE_PRESETS.find(({ id }) => id === choice);

  function editCustom() {
    // The dialog gives the focus back to where it was, and what opened it may be gone by then.
    menuButton.current?.focus();
    setCustomRepeat({ parts: customPartsFrom(parts), endsOn: schedule.endsOn });
  }

  function choose(key: string) {
    if (key === CUSTOM) editCustom();
    else onChange({ cron: presetCron(key as SchedulePreset, parts) });
  }

  function setPart(changes: Partial<ScheduleParts>) {
    const changed = { ...parts, ...changes };
    const cron = preset ? presetCron(preset.id, changed) : customScheduleCron(changed);
    if (cron !== null) onChange({ cron });
  }

  return (
    <CaptionedField caption={t('routines.routineScheduleFields.schedule')}>
      <div className="flex flex-wrap items-center gap-2">
        <Dropdown>
          <Button
            ref={menuButton}
            size="sm"
            variant="secondary"
            aria-label={t(
              isEmpty
                ? 'routines.routineScheduleFields.addSchedule'
                : 'routines.routineScheduleFields.changeSchedule',
            )}
          >
            {isEmpty ? <Plus /> : <Repeat />}
            {t(scheduleChoiceLabel(choice))}
            {!isEmpty && <ChevronDown />}
          </Button>
          <Dropdown.Popover placement="bottom start">
            <Dropdown.Menu
              aria-label={t('routines.routineScheduleFields.repeat')}
              onAction={(key) => choose(String(key))}
            >
              {SCHEDULE_PRESETS.map(({ id, labelKey }) => (
                <Dropdown.Item key={id} id={id} textValue={t(labelKey)}>
                  {t(labelKey)}
                </Dropdown.Item>
              ))}
              <Separator />
              <Dropdown.Item id={CUSTOM} textValue={t('routines.routineScheduleFields.custom')}>
                {t('routines.routineScheduleFields.custom2')}
              </Dropdown.Item>
            </Dropdown.Menu>
          </Dropdown.Popover>
        </Dropdown>
        <ScheduleDetailFields
          parts={parts}
          cron={schedule.cron}
          onChange={setPart}
          onEditCustom={editCustom}
        />
      </div>
      <SkippedMonths parts={parts} />
      <CustomRepeatDialog
        start={customRepeat}
        timezone={schedule.timezone}
        onClose={() => setCustomRepeat(null)}
        onConfirm={onChange}
      />
    </CaptionedField>
  );
}

interface ScheduleDetailFieldsProps {
  parts: ScheduleParts;
  cron: string;
  onChange(changes: Partial<ScheduleParts>): void;
  onEditCustom(): void;
}

/** What else the chosen repeat has to know. */
function ScheduleDetailFields({ parts, cron, onChange, onEditCustom }: ScheduleDetailFieldsProps) {
  const t = useT();
  const time = (
    <ScheduleWord word={t('routines.word.at')}>
      <ScheduleTimeField parts={parts} onChange={onChange} />
    </ScheduleWord>
  );
  switch (parts.choice) {
    case 'none':
      return null;
    case 'current':
      return (
        <p title={cron} className="text-xs text-muted">
          {t('routines.routineScheduleFields.thisRoutineHasACustom')}
        </p>
      );
    case 'custom':
      return (
        <>
          <span className="text-sm">{describeCron(cron, t)}</span>
          <Button size="sm" variant="ghost" onPress={onEditCustom}>
            {t('routines.routineScheduleFields.edit')}
          </Button>
        </>
      );
    case 'hourly':
      return (
        <ScheduleWord word={t('routines.word.atMinute')}>
          <ScheduleMinuteField minute={parts.minute} onChange={(minute) => onChange({ minute })} />
        </ScheduleWord>
      );
    case 'daily':
    case 'weekdays':
      return time;
    case 'weekly':
      return (
        <>
          <ScheduleWord word={t('routines.label.on')}>
            <WeekdayPicker days={parts.weekdays} onChange={(weekdays) => onChange({ weekdays })} />
          </ScheduleWord>
          {time}
        </>
      );
    case 'monthly':
      return (
        <>
          <ScheduleWord word={t('routines.word.onDay')}>
            <ScheduleMonthDayField
              day={parts.monthDay}
              onChange={(monthDay) => onChange({ monthDay })}
            />
          </ScheduleWord>
          {time}
        </>
      );
  }
}

/** A word of the sentence that the fields make up, kept on one line with its field. */
const ScheduleWord = ({ word, children }: { word: string; children: ReactNode }) => (
  <span className="flex items-center gap-2">
    <span className="text-sm text-muted">{word}</span>
    {children}
  </span>
);

const PRESET_UNITS: Partial<Record<ScheduleParts['choice'], RepeatUnit>> = {
  hourly: 'hours',
  weekdays: 'weeks',
  weekly: 'weeks',
  monthly: 'months',
};

/** Where the custom dialog begins: at what is set, as near as its own fields come to that. */
function customPartsFrom(parts: ScheduleParts): ScheduleParts {
  if (parts.choice === 'custom') return parts;
  return {
    ...parts,
    choice: 'custom',
    frequency: 1,
    unit: PRESET_UNITS[parts.choice] ?? 'days',
    ...(parts.choice === 'weekdays' && { weekdays: [1, 2, 3, 4, 5] }),
  };
}
