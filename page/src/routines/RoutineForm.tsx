import { Input, Label, TextField } from '@heroui/react';
import type { Routine } from '@tovrane/shared/models';
import type { Goal } from '@tovrane/shared/work';
import { useState } from 'react';
import { profileTimezone } from '../account/accountSettings';
import { DialogForm } from '../kit/DialogForm';
import { OptionField } from '../kit/OptionField';
import { TextArea } from '../kit/TextArea';
import { ScheduleEditor } from '../schedule/ScheduleEditor';
import { useT } from '../text/translation';
import {
  emptyRoutineForm,
  goalOptions,
  routineFormFromRoutine,
  validateRoutineDraft,
  type RoutineDraft,
} from './routineDraft';

interface RoutineFormProps {
  /** Null makes a new one. */
  routine: Routine | null;
  goals: readonly Goal[];
  /** Gives the text of what went wrong, or nothing. */
  onSave(draft: RoutineDraft): Promise<string | undefined>;
  /** Where the way leads from here, done or not. */
  onLeave(): void;
}

/** What a bot does by itself, and when. */
export function RoutineForm({ routine, goals, onSave, onLeave }: RoutineFormProps) {
  const t = useT();
  const [draft, setDraft] = useState(() =>
    routine ? routineFormFromRoutine(routine) : emptyRoutineForm(profileTimezone()),
  );
  const change = (changes: Partial<RoutineDraft>) =>
    setDraft((edited) => ({ ...edited, ...changes }));

  const options = goalOptions(goals, routine);

  return (
    <DialogForm
      title={t(
        routine ? 'routines.routinesPanel.editRoutine' : 'routines.routinesPanel.createRoutine',
      )}
      formLabel={t(
        routine ? 'routines.routinesPanel.editRoutine' : 'routines.routinesPanel.newRoutine',
      )}
      className="tovrane-routine-dialog"
      cancelLabel={t('routines.routineScheduleFields.cancel')}
      actionLabel={t(routine ? 'routines.routinesPanel.save' : 'routines.routinesPanel.create')}
      hasCloseButton
      problem={validateRoutineDraft(draft, routine, t)}
      onAction={() => onSave(draft)}
      onDone={onLeave}
      onCancel={onLeave}
    >
      <div className="tovrane-routine-form flex flex-col gap-5 text-foreground">
        <TextField
          value={draft.name}
          onChange={(name) => change({ name })}
          autoFocus
          autoComplete="off"
          fullWidth
        >
          <Label>{t('routines.routinesPanel.name')}</Label>
          <Input placeholder={t('routines.routinesPanel.morningDigest')} />
        </TextField>
        <ScheduleEditor schedule={draft} onChange={change} />
        {(options.length > 0 || draft.goalId !== null) && (
          <OptionField
            label={t('routines.routinesPanel.goal')}
            value={draft.goalId}
            options={options}
            noneLabel={t('routines.routinesPanel.noGoal')}
            onChange={(goalId) => change({ goalId })}
          />
        )}
        {routine?.skillId ? (
          <p className="text-sm text-muted">{t('routines.routinesPanel.runsASkillWithSaved')}</p>
        ) : (
          <TextField value={draft.prompt} onChange={(prompt) => change({ prompt })} fullWidth>
            <Label>{t('routines.routinesPanel.whatShouldTheBotDo')}</Label>
            <TextArea
              rows={3}
              className="resize-none"
              placeholder={t('routines.routinesPanel.summariseYesterdaySUnreadEmail')}
            />
          </TextField>
        )}
      </div>
    </DialogForm>
  );
}
