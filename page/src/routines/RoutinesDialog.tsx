/*
 * Shows either the list of routines or the form for one, depending on `page`, which the parent
 * owns. Picking a routine in the list asks the parent for the form page, and leaving the form asks
 * for the list again or for null, which closes the dialog. Saving runs through the `act` that the
 * panel shares with its rows, so the same busy keys, failure text and reload serve both.
 */
import { Button, Modal } from '@heroui/react';
import type { Routine } from '@tovrane/shared/models';
import type { Goal } from '@tovrane/shared/work';
import { Pencil } from 'lucide-react';
import { createRoutine, updateRoutine } from '../api/routines';
import { FailureLine } from '../kit/FailureLine';
import { RequestDialog } from '../kit/RequestDialog';
import { routineScheduleLabel } from '../schedule/describeCron';
import { useT } from '../text/translation';
import { routinePatch, routinePayload, type RoutineDraft } from './routineDraft';
import { RoutineForm } from './RoutineForm';
import type { useRoutines } from './useRoutines';

/**
 * `isFromList` remembers the way in: a form opened from the list returns there, one opened from
 * the panel closes the dialog.
 */
export type RoutinesDialogPage =
  | { kind: 'list' }
  /** A routine of null is a new one. */
  | { kind: 'form'; routine: Routine | null; isFromList: boolean };

interface RoutinesDialogProps {
  /** The dialog is open while there is one. */
  page: RoutinesDialogPage | null;
  botId: string;
  routines: readonly Routine[];
  goals: readonly Goal[];
  /**
   * The failure text of the shared actions. It is shown under the list here and also feeds the
   * panel's banner.
   */
  problem: string | undefined;
  act: ReturnType<typeof useRoutines>['act'];
  onPageChange(page: RoutinesDialogPage | null): void;
}

/** All of a bot's routines, or the form of one. */
export function RoutinesDialog({ page, onPageChange, ...dialog }: RoutinesDialogProps) {
  const { botId, goals, act } = dialog;

  // Resolves to the failure text, or to undefined once the save and the reload are done. A failed
  // request does not reject, so the form has to look at the value.
  const save = (routine: Routine | null, draft: RoutineDraft) =>
    act({
      key: 'form',
      // Being async, it also turns the null of an unchanged form into a promise, as `send`
      // requires.
      async send(client) {
        if (routine === null) return createRoutine(client, routinePayload(draft, botId));
        // Compares the draft with the routine as it was when the form page was opened, since
        // `page` carries that object.
        const patch = routinePatch(draft, routine);
        // A null patch sends no request, yet `act` treats it as a success: it clears an earlier
        // failure and reloads the list.
        return patch && updateRoutine(client, routine.id, patch);
      },
    });

  return (
    <RequestDialog request={page} onClose={() => onPageChange(null)} size="md">
      {(open) =>
        open.kind === 'list' ? (
          <RoutineList
            {...dialog}
            onEdit={(routine) => onPageChange({ kind: 'form', routine, isFromList: true })}
          />
        ) : (
          <RoutineForm
            routine={open.routine}
            goals={goals}
            onSave={(draft) => save(open.routine, draft)}
            onLeave={() => onPageChange(open.isFromList ? { kind: 'list' } : null)}
          />
        )
      }
    </RequestDialog>
  );
}

/**
 * Takes the texts and rows as they are; unlike the panel's rows, these can only open the form.
 */
interface RoutineListProps extends Pick<RoutinesDialogProps, 'routines' | 'problem'> {
  onEdit(routine: Routine): void;
}

function RoutineList({ routines, problem, onEdit }: RoutineListProps) {
  const t = useT();
  return (
    <Modal.Dialog className="tovrane-routine-dialog">
      <Modal.CloseTrigger aria-label={t('skills.skillReviewBody.close')} />
      <Modal.Header>
        <Modal.Heading>{t('routines.routinesPanel.manageRoutines')}</Modal.Heading>
      </Modal.Header>
      <Modal.Body>
        <ul className="flex flex-col text-foreground">
          {routines.map((routine) => {
            const { id, name, cron } = routine;
            // The button has just an icon, so the label carries the routine's name to tell the
            // rows apart for a screen reader.
            const label = t('routines.edit', { name });
            return (
              <li
                key={id}
                className="flex items-center gap-3 border-b border-separator py-2 last:border-0"
              >
                <div className="min-w-0 flex-1">
                  <p dir="auto" className="truncate text-sm font-medium">
                    {name}
                  </p>
                  <p className="truncate text-xs text-muted">{routineScheduleLabel(cron, t)}</p>
                </div>
                <Button
                  size="sm"
                  variant="ghost"
                  isIconOnly
                  aria-label={label}
                  onPress={() => onEdit(routine)}
                >
                  <Pencil />
                </Button>
              </li>
            );
          })}
        </ul>
      </Modal.Body>
      <FailureLine text={problem} />
    </Modal.Dialog>
  );
}
