/*
 * Holds the snapshot status for the pane, reads it on mount and again every two seconds while an
 * activity is under way. Saving and restoring also answer with a status, so an activity in that
 * answer starts the polling.
 */
import type { ComputerSnapshotStatusResponse } from '@tovrane/shared/rest';
import { useCallback, useEffect, useState } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { useApiClient } from '../../api/ApiClientContext';
import { toApiFailure } from '../../api/apiFailure';
import {
  getComputerSnapshot,
  restoreComputerSnapshot,
  saveComputerSnapshot,
} from '../../api/computer';
import { usePressed } from '../../kit/usePressed';
import { pollEvery } from '../../store/pollEvery';
import { translate } from '../../text/translation';
import { snapshotFailureText } from './snapshotTexts';

const SNAPSHOT_POLL_MS = 2000;

export function useSnapshot() {
  const client = useApiClient();
  const [status, setStatus] = useState<ComputerSnapshotStatusResponse>();
  const { press, stateOf } = usePressed();
  const [loadProblem, setLoadProblem] = useState<string>();
  const [actionProblem, setActionProblem] = useState<string>();

  // Handles its own failures, so callers need no catch. An aborted read writes no state, which
  // keeps a late answer from an old view out.
  const read = useCallback(
    (signal?: AbortSignal) =>
      getComputerSnapshot(client, signal).then(
        (answer) => {
          if (signal?.aborted) return;
          setStatus(answer);
          setLoadProblem(undefined);
        },
        (error: unknown) => {
          if (!signal?.aborted) setLoadProblem(toApiFailure(error).message);
        },
      ),
    [client],
  );

  useEffect(() => {
    const view = new AbortController();
    void read(view.signal);
    return () => view.abort();
  }, [read]);

  // Reduced to a boolean so that a new status object from each poll does not restart the timer.
  const isUnderWay = Boolean(status?.activity);
  useEffect(() => (isUnderWay ? pollEvery(SNAPSHOT_POLL_MS, read) : undefined), [isUnderWay, read]);

  async function run(request: (client: ApiClient) => Promise<ComputerSnapshotStatusResponse>) {
    setActionProblem(undefined);
    try {
      setStatus(await request(client));
    } catch (error) {
      const failure = toApiFailure(error);
      setActionProblem(snapshotFailureText(failure, translate));
      // A conflict means that the status on screen may be out of date, so it is read again.
      if (failure.code === 'CONFLICT') await read();
    }
  }

  return {
    status,
    // The wrapper keeps a caller's argument from being taken as the abort signal.
    reload: () => read(),
    problem: actionProblem ?? loadProblem,
    stateOf,
    save: () => void press('save', () => run(saveComputerSnapshot)),
    restore: () => void press('restore', () => run(restoreComputerSnapshot)),
  };
}
