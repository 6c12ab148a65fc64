/*
 * Starts and stops the bots' computers and imitates saving and restoring a snapshot. Each bot
 * finds its computer through sandboxId, but the snapshot and the work on it are single values
 * shared by all. No timer ends that work: snapshotStatus settles it when next called.
 */
import {
  COMPUTER_BUSY_CODE,
  type ComputerSnapshotStatusResponse,
  SNAPSHOT_UNAVAILABLE_CODE,
} from '@tovrane/shared/rest';
import type { Sandbox } from '@tovrane/shared/models';
import { newComputer } from '../crew/newComputer';
import { serve } from '../http/endpoint';
import { notFound, Refusal } from '../http/refusal';
import type { Area, Services } from './area';

/** How long a save or a restore takes. */
const SNAPSHOT_MS = 1000;

export function computers({ state, announce }: Services): Area {
  let snapshot: ComputerSnapshotStatusResponse['snapshot'] = null;
  let work: { activity: 'SAVING' | 'RESTORING'; since: number } | undefined;

  // Throws notFound for a bot without a computer, so the callers needn't check for one.
  function computerOf(botId: string): Sandbox {
    const computer = state.computers.find(state.bots.get(botId).sandboxId);
    if (!computer) throw notFound('computer');
    return computer;
  }

  function setState(botId: string, next: Sandbox['state']) {
    const { id, ...screen } = computerOf(botId);
    state.computers.change(id, { state: next, lastStartedAt: new Date() });
    announce('sandbox.state', { ...screen, botId, state: next });
  }

  // A save begun at 0 ms still reads as SAVING at 1000 ms. The first call after that stores the
  // snapshot, dated to the start of the save, and clears the work. A finished restore leaves the
  // snapshot as it was.
  function snapshotStatus(): ComputerSnapshotStatusResponse {
    if (work && Date.now() - work.since > SNAPSHOT_MS) {
      if (work.activity === 'SAVING') {
        const takenAt = new Date(work.since).toISOString();
        snapshot = { takenAt, sizeBytes: 1_840_000_000, expiresAt: null };
      }
      work = undefined;
    }
    return { supported: true, snapshot, activity: work?.activity ?? null, lastError: null };
  }

  function begin(activity: 'SAVING' | 'RESTORING') {
    const isBusy = state.bots.all.some(({ status }) => status === 'ACTING');
    // One acting bot blocks the work for all. Calling snapshotStatus here also settles work whose
    // time is over, so a finished save doesn't block the next step and its snapshot is there for
    // the check below.
    if (isBusy || snapshotStatus().activity) {
      throw new Refusal(409, COMPUTER_BUSY_CODE, 'The computer is in use.');
    }
    if (activity === 'RESTORING' && !snapshot) {
      throw new Refusal(409, SNAPSHOT_UNAVAILABLE_CODE, 'There is no snapshot.');
    }
    work = { activity, since: Date.now() };
    return snapshotStatus();
  }

  const endpoints = [
    serve('GET /bots/:id/sandbox', ({ parameters: { id } }) => ({ ...computerOf(id), botId: id })),
    serve('POST /bots/:id/sandbox/start', ({ parameters: { id } }) => {
      // A bot without a computer gets one first, because setState throws if it finds none.
      if (!state.bots.get(id).sandboxId) {
        const computer = newComputer(state);
        state.computers.add(computer);
        state.bots.change(id, { sandboxId: computer.id });
      }
      setState(id, 'RUNNING');
      return { ...computerOf(id), botId: id };
    }),
    serve('POST /bots/:id/sandbox/stop', ({ parameters }) => setState(parameters.id, 'STOPPED')),
    serve('DELETE /bots/:id/identity', ({ parameters }) => {
      computerOf(parameters.id);
    }),
    serve('GET /computer/snapshot', snapshotStatus),
    serve('POST /computer/snapshot', () => begin('SAVING')),
    serve('POST /computer/snapshot/restore', () => begin('RESTORING')),
  ];
  return { endpoints };
}
