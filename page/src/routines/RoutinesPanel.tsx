/*
 * Shows the selected bot's routines with their failures, and opens the dialog that lists or edits
 * them. The loaded list goes through `useRoutines`, which filters and sorts it and keeps it fresh
 * by polling. Rows and dialog send their changes through its `act`, which marks a key as busy,
 * sends, then reloads. This component itself holds just two things: which dialog page is open and
 * which row is asking about deletion.
 */
import { Button, Skeleton } from '@heroui/react';
import type { Routine } from '@tovrane/shared/models';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { Plus } from 'lucide-react';
import { useState } from 'react';
import { deleteRoutine, listRoutines, updateRoutine } from '../api/routines';
import { useLoaded, type Loaded } from '../api/useLoaded';
import { listGoals } from '../api/work';
import { FailureBanner } from '../kit/FailureBanner';
import { IconButton } from '../kit/IconButton';
import { lazyDialog } from '../kit/lazyView';
import { RetryButton } from '../kit/RetryButton';
import { useCrew, useCrewState } from '../live/CrewContext';
import { useT } from '../text/translation';
import { RoutineRow } from './RoutineRow';
import type { RoutinesDialogPage } from './RoutinesDialog';
import { useRoutines } from './useRoutines';

/**
 * The module is imported on demand, and the type import above is erased, so it does not pull the
 * dialog in. The second function yields a way to close while a page is set, and null otherwise.
 */
const RoutinesDialog = lazyDialog(
  async () => (await import('./RoutinesDialog')).RoutinesDialog,
  ({ page, onPageChange }) => page && (() => onPageChange(null)),
);

/** What the selected bot does by itself, again and again. */
export function RoutinesPanel({ bot: { id } }: { bot: BotWithSandbox }) {
  // One list has the routines of all bots, so those of the next bot are there at once.
  const listing = useLoaded(listRoutines, id, useCrew().askAgain);
  // The key mounts a new BotRoutines for each bot, so an open form, a delete question, busy keys
  // or a failure do not carry over to the next one. The listing is loaded outside of it and
  // survives the switch.
  return <BotRoutines key={id} botId={id} listing={listing} />;
}

interface BotRoutinesProps {
  botId: string;
  listing: Loaded<Routine[]>;
}

function BotRoutines({ botId, listing }: BotRoutinesProps) {
  const t = useT();
  // Empty until the goals have loaded; until then the rows show no goal chip. A title is looked up
  // just for an active goal, so a routine whose goal is closed shows none either.
  const { value: goals = [] } = useLoaded(
    listGoals,
    useCrewState((crew) => crew.work.filing),
    useCrew().askAgain,
  );
  const [page, setPage] = useState<RoutinesDialogPage | null>(null);
  // One id for the whole list, so at most one row asks at a time: asking on a second row takes the
  // question away from the first.
  const [confirmingId, setConfirmingId] = useState<string | null>(null);
  const board = useRoutines(botId, listing);
  // `routines` being undefined differs from being empty: undefined without a failure shows the
  // skeletons, an empty list shows the hint, unless a dialog page is open.
  const { routines, readFailure, problem, now, busyKeys, act } = board;

  // One banner at most: a failed action hides a failed load. Their retries differ, since the first
  // repeats the action and the second just reloads. The action's retry is disabled while any key
  // is busy.
  return (
    <section
      aria-label={t('routines.routinesPanel.routines')}
      className="tovrane-routines flex flex-col gap-2 px-3 py-2"
    >
      <header className="flex items-center gap-1 ps-2 pe-1">
        <h3 className="flex-1 text-sm font-medium">{t('routines.routinesPanel.routines')}</h3>
        {routines && routines.length > 0 && (
          <Button
            size="sm"
            variant="ghost"
            className="text-muted"
            onPress={() => setPage({ kind: 'list' })}
          >
            {t('routines.routinesPanel.manage')}
          </Button>
        )}
        <IconButton
          label={t('routines.routinesPanel.createRoutine')}
          onPress={() => setPage({ kind: 'form', routine: null, isFromList: false })}
        >
          <Plus />
        </IconButton>
      </header>

      {problem !== undefined ? (
        <FailureBanner
          className="text-xs"
          action={
            <RetryButton
              data-routines-action-retry
              isDisabled={busyKeys.length > 0}
              onRetry={board.retry}
            >
              {t('routines.tryAgain')}
            </RetryButton>
          }
        >
          {problem}
        </FailureBanner>
      ) : (
        readFailure !== undefined && (
          <FailureBanner
            role="status"
            data-routines-read-error
            className="text-xs"
            action={
              <RetryButton data-routines-retry onRetry={board.refresh}>
                {t('routines.tryAgain')}
              </RetryButton>
            }
          >
            {t('routines.loadFailed', { reason: readFailure })}
          </FailureBanner>
        )
      )}

      {routines === undefined && readFailure === undefined && <LoadingRoutines />}
      {routines?.length === 0 && page === null && (
        <p className="px-2 pb-1 text-xs text-pretty text-muted">
          {t('routines.routinesPanel.setAScheduleAndA')}
        </p>
      )}
      {routines && routines.length > 0 && (
        <ul className="flex flex-col gap-2">
          {routines.map((routine) => (
            <RoutineRow
              key={routine.id}
              routine={routine}
              goalTitle={
                goals.find(({ id, status }) => id === routine.goalId && status === 'ACTIVE')?.title
              }
              now={now}
              isBusy={busyKeys.includes(routine.id)}
              isConfirming={routine.id === confirmingId}
              onToggle={(enabled) =>
                act({
                  key: routine.id,
                  // Sends the flag alone, so no other field of a possibly outdated row goes along.
                  // The routine's id as key makes this row busy and leaves the others usable.
                  send: (client) => updateRoutine(client, routine.id, { enabled }),
                })
              }
              onRunNow={() => board.runNow(routine)}
              onEdit={() => {
                // The row being edited shows no question itself, but another one may: this drops a
                // question open on routine B when routine A is edited.
                setConfirmingId(null);
                setPage({ kind: 'form', routine, isFromList: false });
              }}
              onConfirm={(isAsked) => setConfirmingId(isAsked ? routine.id : null)}
              onDelete={() => {
                // Closes the question before the request goes out. If the deletion fails, the row
                // has its ordinary buttons back and the banner offers to repeat it without asking
                // again.
                setConfirmingId(null);
                // The promise can be dropped because `act` turns a failed request into the
                // banner's text instead of rejecting.
                void act({ key: routine.id, send: (client) => deleteRoutine(client, routine.id) });
              }}
            />
          ))}
        </ul>
      )}

      <RoutinesDialog
        page={page}
        botId={botId}
        routines={routines ?? []}
        goals={goals}
        problem={problem}
        act={act}
        onPageChange={setPage}
      />
    </section>
  );
}

/**
 * Calls a hook inline, so it must be rendered as an element and not called like a plain function.
 * The label gives the status a name, as the grey blocks hold no text.
 */
const LoadingRoutines = () => (
  <div
    role="status"
    aria-label={useT()('routines.routinesPanel.loadingRoutines')}
    className="flex flex-col gap-2"
  >
    <Skeleton className="h-20 rounded-xl" />
    <Skeleton className="h-20 rounded-xl" />
  </div>
);
