/*
 * Draws one routine as a list item: name, schedule, end date, on/off switch, origin and goal
 * chips, last result and action buttons. The row holds no saved data. Every change goes out
 * through a callback, and the result comes back as a new `routine` prop. In between, an optimistic
 * value keeps the switch where it was put, and the pressed states tell this row's own pending
 * toggle or run from other work that makes the routine busy. The buttons give way to a delete
 * question while the parent says that this row is being confirmed.
 */
import { Button, Chip } from '@heroui/react';
import type { Routine } from '@tovrane/shared/models';
import { Pencil, Play, Target, Trash2 } from 'lucide-react';
import { startTransition, useOptimistic, useRef } from 'react';
import { flushSync } from 'react-dom';
import { FreshQuestion } from '../kit/FreshQuestion';
import { IconButton } from '../kit/IconButton';
import { Switch } from '../kit/Switch';
import { usePressed } from '../kit/usePressed';
import { dateOnlyLabel } from '../schedule/calendarNames';
import { routineScheduleLabel } from '../schedule/describeCron';
import { readableZone } from '../schedule/zoneNames';
import { useT } from '../text/translation';
import { lastRunChip } from './model/lastRunChip';
import { routineHasEnded } from './routineList';

interface RoutineRowProps {
  routine: Routine;
  /** Of the goal that it works toward. */
  goalTitle: string | undefined;
  /**
   * Handed in by the parent so that the end date and the age of the last run are judged against
   * the same instant in the whole list.
   */
  now: Date;
  /**
   * True while an action on this routine is under way, including one started from this row, so it
   * is read together with the pressed states below.
   */
  isBusy: boolean;
  /** Its deletion waits for a second word. */
  isConfirming: boolean;
  /**
   * Should settle after the fresh routine has arrived. The switch falls back to `routine.enabled`
   * at that moment and would jump to the old value if the list were still stale.
   */
  onToggle(enabled: boolean): Promise<unknown>;
  onRunNow(): Promise<unknown>;
  onEdit(): void;
  /**
   * True opens the question, false drops it. The answer lives in the parent.
   */
  onConfirm(isAsked: boolean): void;
  onDelete(): void;
}

/**
 * `row` gathers the confirming flag and the remaining callbacks for RowActions. There `onRunNow`
 * is set again after the spread, so the wrapped version that tracks the press wins.
 */
export function RoutineRow({ routine, goalTitle, now, isBusy, onToggle, ...row }: RoutineRowProps) {
  const t = useT();
  const { id, name, cron, timezone, endsOn, origin } = routine;
  // Shows the chosen position while the transition below is pending, then follows
  // `routine.enabled` again. A failed toggle therefore slides back without any code to undo it.
  const [isEnabled, showEnabled] = useOptimistic(routine.enabled);
  const { press, stateOf } = usePressed();
  // During its own toggle the switch is read-only but not disabled. When something else is busy,
  // say a run, `isBusy` is true and this is not pending, so the switch is disabled.
  const toggling = stateOf('toggle');
  // The end date counts in the routine's own zone and its last day still belongs to it: with
  // `endsOn` 2026-12-31 this turns true when that zone reaches 2027-01-01.
  const hasEnded = routineHasEnded(routine, now);
  const lastRun = lastRunChip(routine, t, now);

  return (
    <li data-routine-id={id} className="flex flex-col gap-1.5 rounded-xl bg-surface p-3">
      <div className="flex items-start gap-2">
        <div className="min-w-0 flex-1">
          <span dir="auto" className="block text-sm font-medium wrap-break-word">
            {name}
          </span>
          <p title={cron} className="text-xs text-pretty text-muted">
            {`${routineScheduleLabel(cron, t)}\u00a0· ${readableZone(timezone)}`}
          </p>
          {endsOn !== null && (
            <p className={`text-xs ${hasEnded ? 'text-danger' : 'text-muted'}`}>
              {t(hasEnded ? 'routines.routinesPanel.ended' : 'routines.routinesPanel.until')}{' '}
              {dateOnlyLabel(endsOn)}
            </p>
          )}
        </div>
        <Switch
          size="sm"
          aria-label={t('routines.enabled', { name })}
          isSelected={isEnabled}
          isReadOnly={toggling.isPending}
          isDisabled={isBusy && !toggling.isPending}
          onChange={(enabled) => {
            // Called before the transition, so that state set by the press is an urgent update and
            // is not held back as part of the transition.
            const toggled = press('toggle', () => onToggle(enabled));
            startTransition(async () => {
              showEnabled(enabled);
              // Keeps the transition open, and with it the optimistic value, until the request and
              // the reload behind `onToggle` are done.
              await toggled;
            });
          }}
        />
      </div>
      {(origin === 'BOT' || goalTitle !== undefined) && (
        <div className="flex flex-wrap gap-1">
          {origin === 'BOT' && (
            <Chip
              size="sm"
              variant="soft"
              color="warning"
              title={t('routines.routinesPanel.thisBotScheduledItItself')}
            >
              {t('routines.routinesPanel.setByBot')}
            </Chip>
          )}
          {goalTitle !== undefined && (
            <Chip
              size="sm"
              variant="soft"
              title={t('routines.routinesPanel.theGoalThisRoutineWorks')}
              className="max-w-full"
            >
              <Target aria-hidden className="size-3 shrink-0" />
              <Chip.Label dir="auto" className="truncate">
                {goalTitle}
              </Chip.Label>
            </Chip>
          )}
        </div>
      )}
      <div className="-mb-1 flex min-h-8 flex-wrap items-center justify-between gap-x-2">
        <Chip size="sm" variant="soft" color={lastRun.tone}>
          {lastRun.label}
        </Chip>
        <RowActions
          {...row}
          routine={routine}
          isBusy={isBusy}
          isRunnable={routine.enabled && !hasEnded}
          isStarting={stateOf('run').isPending}
          onRunNow={() => press('run', row.onRunNow)}
        />
      </div>
    </li>
  );
}

interface RowActionsProps extends Pick<
  RoutineRowProps,
  'routine' | 'isBusy' | 'isConfirming' | 'onRunNow' | 'onEdit' | 'onConfirm' | 'onDelete'
> {
  /**
   * Built from the saved `enabled`, not the optimistic one: after switching on, the run button
   * stays disabled until the reloaded routine says so.
   */
  isRunnable: boolean;
  isStarting: boolean;
}

function RowActions({
  routine: { name },
  isBusy,
  isConfirming,
  isRunnable,
  isStarting,
  onRunNow,
  onEdit,
  onConfirm,
  onDelete,
}: RowActionsProps) {
  const t = useT();
  // Null while the question is shown, because the delete button is not rendered then.
  const deleteButton = useRef<HTMLButtonElement>(null);

  function keep() {
    // Renders the ordinary buttons at once. Without flushSync the state change would still be
    // waiting on the next line, the ref would be null and the keyboard focus would be lost.
    flushSync(() => onConfirm(false));
    deleteButton.current?.focus();
  }

  // Replaces all three buttons with the question. Focus is asked for on the button that keeps the
  // routine, so a hasty Enter does not delete it. The hooks stand above this return because they
  // must run in both cases.
  if (isConfirming) {
    return (
      <div className="ms-auto flex items-center gap-1">
        <span className="me-1 text-xs">{t('routines.routinesPanel.delete')}</span>
        <FreshQuestion>
          <Button size="sm" variant="danger-soft" onPress={onDelete}>
            {t('routines.routinesPanel.delete2')}
          </Button>
          <Button size="sm" variant="ghost" autoFocus onPress={keep}>
            {t('routines.routinesPanel.keep')}
          </Button>
        </FreshQuestion>
      </div>
    );
  }
  // A run that this row started leaves its button pending instead of disabled, while `isBusy`
  // disables edit and delete. A routine that is switched off or has ended can still be edited and
  // deleted.
  return (
    <div className="-me-1 ms-auto flex items-center">
      <IconButton
        label={t('routines.runNow', { name })}
        isPending={isStarting}
        isDisabled={(isBusy && !isStarting) || !isRunnable}
        onPress={() => void onRunNow()}
      >
        <Play />
      </IconButton>
      <IconButton label={t('routines.edit', { name })} isDisabled={isBusy} onPress={onEdit}>
        <Pencil />
      </IconButton>
      <IconButton
        ref={deleteButton}
        label={t('routines.delete', { name })}
        isDisabled={isBusy}
        onPress={() => onConfirm(true)}
      >
        <Trash2 />
      </IconButton>
    </div>
  );
}
