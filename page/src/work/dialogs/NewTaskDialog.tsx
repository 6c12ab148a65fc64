/*
 * Collects what a new task needs and saves it as a single task or as a repeating series. Each
 * field has its own state, started from `defaults`, and `add` gathers them into one request in
 * which a schedule takes the place of a due date. If a task comes back, its id goes to
 * `onCreated`; if only a series does, the series is kept in shared state and announced, and
 * `onCreated` gets null. The form is apart from its dialog, so other dialogs can show it as well.
 */
import { Label, TextField } from '@heroui/react';
import { LONG_TEXT_MAX, type GoalWithProgress } from '@tovrane/shared/work';
import { useState } from 'react';
import { announce } from 'react-aria/private/live-announcer/LiveAnnouncer';
import { profileTimezone } from '../../account/accountSettings';
import { useApiClient } from '../../api/ApiClientContext';
import { CaptionedField } from '../../kit/CaptionedField';
import { DayField } from '../../kit/DayField';
import { DialogForm } from '../../kit/DialogForm';
import { FailureLine } from '../../kit/FailureLine';
import { OptionField } from '../../kit/OptionField';
import { RequestDialog } from '../../kit/RequestDialog';
import { Switch } from '../../kit/Switch';
import { TextArea } from '../../kit/TextArea';
import { useWorkProjects } from '../../navigation/WorkProjects';
import { ScheduleEditor } from '../../schedule/ScheduleEditor';
import type { Schedule } from '../../schedule/scheduleParts';
import { scheduleProblem } from '../../schedule/scheduleProblem';
import { tooLongText } from '../../text/tooLongText';
import { useT } from '../../text/translation';
import { refusalOf } from '../refusalOf';
import { useNewSeries } from '../useNewSeries';
import { projectOptions, useBotOptions } from '../workOptions';
import { createTaskSaver } from './createTaskSaver';
import { TitleField } from './TitleField';

interface NewTaskProps {
  goals: readonly GoalWithProgress[];
  /**
   * Starting values only: they are read on the first render, and later changes to them do not
   * reach a form that is already open.
   */
  defaults?: {
    title?: string;
    brief?: string;
    assigneeBotId?: string | null;
    projectId?: string | null;
    goalId?: string | null;
  };
  /** Told of the new task; null while the first copy of a repeating one lies ahead. */
  onCreated(taskId: string | null): void;
}

/**
 * The caller owns `isOpen`. The dialog calls `onOpenChange` with false only, to ask for closing;
 * opening is up to the caller.
 */
interface NewTaskDialogProps extends NewTaskProps {
  isOpen: boolean;
  onOpenChange(isOpen: boolean): void;
}

/** Where a new task is described, given to somebody and, if that is a bot, started. */
export const NewTaskDialog = ({ isOpen, onOpenChange, ...props }: NewTaskDialogProps) => (
  <RequestDialog request={isOpen || null} onClose={() => onOpenChange(false)} size="md">
    {() => <NewTask {...props} />}
  </RequestDialog>
);

/**
 * Draws a form without a `RequestDialog` around it, so whoever uses it directly has to provide
 * one, as the dialog for tasks made from messages does.
 */
export function NewTask({ goals, defaults = {}, onCreated }: NewTaskProps) {
  const t = useT();
  const client = useApiClient();
  // Made once and kept for the life of the form, so another attempt after a refusal goes to the
  // same saver as the first. Calling `createTaskSaver` in the render itself would make a new one
  // with every keystroke.
  const [save] = useState(() => createTaskSaver(client));
  const [, keepSeries] = useNewSeries();
  const { projects } = useWorkProjects();
  const botOptions = useBotOptions();
  const [title, setTitle] = useState(defaults.title ?? '');
  const [brief, setBrief] = useState(defaults.brief ?? '');
  // Null stands for nobody, whether the default is missing or null. It also takes away the button
  // that adds and starts at once.
  const [assigneeBotId, setAssigneeBotId] = useState(defaults.assigneeBotId ?? null);
  const [projectId, setProjectId] = useState(defaults.projectId ?? null);
  const [goalId, setGoalId] = useState(defaults.goalId ?? null);
  // Switching to repeating hides this field but keeps its value: it is left out of the request,
  // and is there again if repeating is switched off.
  const [dueOn, setDueOn] = useState<string | null>(null);
  // Null while the length is fine. Otherwise the text shows under the brief and the form counts as
  // incomplete.
  const tooLong = tooLongText(brief, LONG_TEXT_MAX, t);
  const [isRepeating, setRepeating] = useState(false);
  // Held here and not in the editor, which is removed when repeating is switched off, so the
  // schedule survives switching off and on. The empty `cron` means that no time is chosen yet, and
  // keeps a repeating task from being added.
  const [schedule, setSchedule] = useState<Schedule>(() => ({
    cron: '',
    timezone: profileTimezone(),
    endsOn: null,
  }));

  // `isStarted` is true only from the second button, which is there only with an assignee and
  // without repeating. A start therefore never comes with a schedule or without a bot.
  const add = (isStarted: boolean) =>
    refusalOf(async () => {
      // Spreading an empty string or null adds nothing, so an empty brief, a missing assignee and
      // a missing due date leave no key behind: a brief of three spaces trims to '' and is not
      // sent. `projectId` and `goalId` are sent even when null. If repeating is on, `repeat` goes
      // out and a due date chosen earlier does not.
      const { task, series } = await save(
        {
          title: title.trim(),
          projectId,
          goalId,
          ...(brief.trim() && { brief: brief.trim() }),
          ...(assigneeBotId && { assigneeBotId }),
          ...(isRepeating ? { repeat: schedule } : dueOn && { dueOn }),
        },
        isStarted,
      );
      // A series without a task means that its first copy is still to come, so there is nothing to
      // open or to point at yet.
      if (!task && series) {
        // Adds to what is kept by way of an updater, so series made earlier stay. The default
        // covers the first one, when nothing is kept and `made` is undefined.
        keepSeries((made = []) => [...made, series]);
        // The dialog still hides the line that tells of it.
        announce(`${series.title} · ${t('work.taskDetailsPane.repeats')}`, 'polite');
      }
      // Reached only if the save went through; a refusal leaves before it, and the caller hears
      // nothing. A missing task becomes null, the value that callers test for before they open
      // anything.
      onCreated(task?.id ?? null);
    });

  return (
    <DialogForm
      title={t('work.newTaskDialog.newTask')}
      cancelLabel={t('work.goalsView.cancel')}
      actionLabel={t('work.newTaskDialog.add')}
      busyLabel={t('work.goalsView.adding')}
      hasCloseButton
      isIncomplete={!title.trim() || tooLong !== null || (isRepeating && !schedule.cron)}
      ignoresEnter
      problem={isRepeating ? scheduleProblem(schedule, null, t) : null}
      onAction={() => add(false)}
      otherAction={
        assigneeBotId === null || isRepeating
          ? undefined
          : { label: t('work.newTaskDialog.addStart'), onAction: () => add(true) }
      }
    >
      <div className="flex flex-col gap-4 text-foreground">
        <TitleField
          label={t('work.messageWorkDialogs.title')}
          placeholder={t('work.newTaskDialog.apiAuth')}
          value={title}
          onChange={setTitle}
        />
        <TextField value={brief} onChange={setBrief} fullWidth>
          <Label>{t('work.newTaskDialog.brief')}</Label>
          <TextArea
            rows={4}
            className="resize-none"
            placeholder={t('work.newTaskDialog.whatNeedsDoingWhatIt')}
          />
          <FailureLine text={tooLong} />
        </TextField>
        <div className="grid grid-cols-2 gap-x-3 gap-y-4">
          <OptionField
            label={t('work.newTaskDialog.assignee')}
            value={assigneeBotId}
            options={botOptions}
            noneLabel={t('work.newTaskDialog.youUnassigned')}
            onChange={setAssigneeBotId}
          />
          {!isRepeating && (
            <CaptionedField caption={t('work.newTaskDialog.due')}>
              <DayField label={t('work.newTaskDialog.due')} value={dueOn} onChange={setDueOn} />
            </CaptionedField>
          )}
          <OptionField
            label={t('work.deliverablePane.project')}
            value={projectId}
            options={projectOptions(projects)}
            noneLabel={t('work.tasksView.inbox')}
            onChange={setProjectId}
          />
          <OptionField
            label={t('work.deliverablePane.goal')}
            value={goalId}
            options={goals
              .filter(({ status }) => status === 'ACTIVE')
              .map((goal) => ({ id: goal.id, label: goal.title }))}
            noneLabel={t('work.deliverablePane.noGoal')}
            onChange={setGoalId}
          />
        </div>
        <div className="flex flex-col gap-4 rounded-2xl border border-border p-3">
          <Switch isSelected={isRepeating} onChange={setRepeating} className="text-sm font-medium">
            {t('work.newTaskDialog.repeat')}
          </Switch>
          {isRepeating && (
            <>
              <ScheduleEditor
                schedule={schedule}
                onChange={(changes) => setSchedule((edited) => ({ ...edited, ...changes }))}
              />
              <p className="text-xs text-muted">{t('work.newTaskDialog.aFreshCopyLandsIn')}</p>
            </>
          )}
        </div>
      </div>
    </DialogForm>
  );
}
