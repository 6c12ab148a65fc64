import { Label, TextField } from '@heroui/react';
import { LONG_TEXT_MAX } from '@tovrane/shared/work';
import { useState } from 'react';
import { useApiClient } from '../../api/ApiClientContext';
import { createGoal } from '../../api/work';
import { CaptionedField } from '../../kit/CaptionedField';
import { DayField } from '../../kit/DayField';
import { DialogForm } from '../../kit/DialogForm';
import { FailureLine } from '../../kit/FailureLine';
import { OptionField } from '../../kit/OptionField';
import { RequestDialog } from '../../kit/RequestDialog';
import { TextArea } from '../../kit/TextArea';
import { useWorkProjects } from '../../navigation/WorkProjects';
import { tooLongText } from '../../text/tooLongText';
import { useT } from '../../text/translation';
import { TitleField } from '../dialogs/TitleField';
import { refusalOf } from '../refusalOf';
import { projectOptions } from '../workOptions';

interface NewGoalProps {
  defaultProjectId: string | null;
  onCreated(goalId: string): void;
}

interface NewGoalDialogProps extends NewGoalProps {
  isOpen: boolean;
  onOpenChange(isOpen: boolean): void;
}

export const NewGoalDialog = ({ isOpen, onOpenChange, ...props }: NewGoalDialogProps) => (
  <RequestDialog request={isOpen || null} onClose={() => onOpenChange(false)} size="md">
    {() => <NewGoal {...props} />}
  </RequestDialog>
);

function NewGoal({ defaultProjectId, onCreated }: NewGoalProps) {
  const t = useT();
  const client = useApiClient();
  const { projects } = useWorkProjects();
  const [title, setTitle] = useState('');
  const [outcome, setOutcome] = useState('');
  const tooLong = tooLongText(outcome, LONG_TEXT_MAX, t);
  const [targetOn, setTargetOn] = useState<string | null>(null);
  const [projectId, setProjectId] = useState(defaultProjectId);

  const add = () =>
    refusalOf(async () => {
      const goal = await createGoal(client, {
        title: title.trim(),
        ...(outcome.trim() && { outcome: outcome.trim() }),
        ...(targetOn && { targetOn }),
        ...(projectId && { projectId }),
      });
      onCreated(goal.id);
    });

  return (
    <DialogForm
      title={t('work.goalsView.newGoal')}
      cancelLabel={t('work.goalsView.cancel')}
      actionLabel={t('work.goalsView.addGoal')}
      busyLabel={t('work.goalsView.adding')}
      hasCloseButton
      isIncomplete={!title.trim() || tooLong !== null}
      ignoresEnter
      onAction={add}
    >
      <div className="flex flex-col gap-4 text-foreground">
        <TitleField
          label={t('work.deliverablePane.goal')}
          placeholder={t('work.goalsView.shipTheMvp')}
          value={title}
          onChange={setTitle}
        />
        <TextField value={outcome} onChange={setOutcome} fullWidth>
          <Label>{t('work.goalDetailsPane.whatItLooksLikeWhen')}</Label>
          <TextArea rows={3} className="resize-none" />
          <FailureLine text={tooLong} />
        </TextField>
        <div className="grid grid-cols-2 gap-3">
          <CaptionedField caption={t('work.goalDetailsPane.targetDate')}>
            <DayField
              label={t('work.goalDetailsPane.targetDate')}
              value={targetOn}
              onChange={setTargetOn}
            />
          </CaptionedField>
          <OptionField
            label={t('work.deliverablePane.project')}
            value={projectId}
            options={projectOptions(projects)}
            noneLabel={t('work.boardState.noProject')}
            onChange={setProjectId}
          />
        </div>
      </div>
    </DialogForm>
  );
}
