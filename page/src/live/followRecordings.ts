import type { ApiClient } from '../api/ApiClient';
import { isRetryableCode, toApiFailure } from '../api/apiFailure';
import { getRecording } from '../api/computer';
import { createLoader, type AskAgain } from '../store/createLoader';
import type { Store } from '../store/store';
import { readRecord, writeRecord, type WindowStorage } from '../store/windowRecord';
import type { CrewAction } from './crewReducer';
import type { CrewState } from './crewState';
import { recordingIdOf } from './recordings';

interface FollowRecordingsOptions {
  client: ApiClient;
  state: Store<CrewState>;
  dispatch(action: CrewAction): void;
  askAgain: AskAgain;
  storage: WindowStorage | null;
}

const STORAGE_KEY = 'tovrane.recordings';

/** Knows what goes on being recorded when no frame tells it: after a lost connection or a reload. */
export function followRecordings({
  client,
  state,
  dispatch,
  askAgain,
  storage,
}: FollowRecordingsOptions) {
  /** Recordings of before the reload of which nothing has been heard yet, by bot. */
  const unheard = new Map(
    Object.entries(readRecord(storage, STORAGE_KEY)).map(([botId, id]) => [botId, String(id)]),
  );

  /** Those that can still change, by bot. */
  const openNow = () =>
    Array.from(state.get().recordingByBot).flatMap(([botId, recording]) => {
      const id = recordingIdOf(recording);
      const isOver = recording.kind === 'ready' || recording.kind === 'failed';
      return id === null || isOver ? [] : [[botId, id] as const];
    });

  function remember(): void {
    writeRecord(storage, STORAGE_KEY, Object.fromEntries([...unheard, ...openNow()]));
  }

  /** Asks until it is answered: nothing else might ever end the recording here. */
  function refresh(botId: string, recordingId: string): void {
    const hear = (action?: CrewAction) => {
      if (unheard.get(botId) === recordingId) unheard.delete(botId);
      if (action) dispatch(action);
      remember();
    };
    const load = createLoader({
      request: () => getRecording(client, recordingId),
      loaded: (status) => hear({ type: 'recording/settled', botId, status }),
      failed(error) {
        if (!isRetryableCode(toApiFailure(error).code)) hear();
      },
      askAgain,
    });
    void load();
  }

  let known = state.get().recordingByBot;
  state.subscribe(() => {
    const { recordingByBot } = state.get();
    if (recordingByBot === known) return;
    known = recordingByBot;
    remember();
  });

  return {
    refresh,
    /** Asks for all that go on, as far as this window knows. */
    refreshAll(): void {
      for (const [botId, id] of new Map([...unheard, ...openNow()])) refresh(botId, id);
    },
  };
}
