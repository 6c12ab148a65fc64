// Starting a bot's computer and recording on it. How these requests go is part of the
// crew's state, because more than one place shows it.
import type { ApiClient } from '../api/ApiClient';
import { toApiFailure } from '../api/apiFailure';
import {
  discardBotRecording,
  getRecording,
  startBotRecording,
  startBotSandbox,
  stopBotRecording,
} from '../api/computer';
import type { Store } from '../store/store';
import type { CrewLists } from './createCrewLists';
import type { CrewAction } from './crewReducer';
import type { CrewState } from './crewState';
import { canStartRecording, recordingIdOf } from './recordings';

interface ComputerOperationsOptions {
  client: ApiClient;
  state: Store<CrewState>;
  dispatch(action: CrewAction): void;
  lists: Pick<CrewLists, 'carryOut'>;
}

export function createComputerOperations({
  client,
  state,
  dispatch,
  lists: { carryOut },
}: ComputerOperationsOptions) {
  const recordingOf = (botId: string) => state.get().recordingByBot.get(botId);
  const computerStateOf = (botId: string) =>
    state.get().bots.find(({ id }) => id === botId)?.sandbox?.state;

  return {
    wakeComputer: oncePerBot(async (botId) => {
      dispatch({ type: 'sandbox/waking', botId });
      const before = computerStateOf(botId);
      try {
        await carryOut(
          () => startBotSandbox(client, botId),
          (answer) => {
            const isNews = computerStateOf(botId) === before;
            dispatch({ type: 'sandbox/settled', botId, status: isNews ? answer : undefined });
          },
        );
      } catch (error) {
        dispatch({ type: 'sandbox/wakeFailed', botId, error: toApiFailure(error) });
      }
    }),

    startRecording: oncePerBot(async (botId) => {
      if (!canStartRecording(recordingOf(botId))) return;
      dispatch({ type: 'recording/starting', botId });
      try {
        const { recordingId } = await startBotRecording(client, botId, {});
        dispatch({ type: 'recording/started', botId, recordingId });
      } catch (error) {
        dispatch({ type: 'recording/startFailed', botId, error: toApiFailure(error) });
      }
    }),

    stopRecording: oncePerBot(async (botId) => {
      const recording = recordingOf(botId);
      if (recording?.kind !== 'recording') return;
      const { recordingId } = recording;
      dispatch({ type: 'recording/stopping', botId });
      try {
        const status = await stopBotRecording(client, recordingId);
        dispatch({ type: 'recording/settled', botId, status });
      } catch (error) {
        // The answer may be lost although the recording has stopped.
        const status = await getRecording(client, recordingId).catch(() => null);
        if (status && status.state !== 'RECORDING') {
          dispatch({ type: 'recording/settled', botId, status });
        } else {
          dispatch({ type: 'recording/stopFailed', botId, error: toApiFailure(error) });
        }
      }
    }),

    discardRecording: oncePerBot(async (botId) => {
      const recording = recordingOf(botId);
      if (!recording || recording.kind === 'starting' || recording.kind === 'stopping') return;
      const recordingId = recordingIdOf(recording);
      if (recordingId === null) return dispatch({ type: 'recording/discarded', botId });
      try {
        const status = await discardBotRecording(client, recordingId);
        dispatch({ type: 'recording/settled', botId, status });
      } catch (error) {
        dispatch({ type: 'recording/discardFailed', botId, error: toApiFailure(error) });
      }
    }),

    adoptSkillVersion: (botId: string, skillId: string) =>
      dispatch({ type: 'recording/skillVersion', botId, skillId }),
  };
}

/** A second press while the first is on its way does nothing. */
function oncePerBot(operation: (botId: string) => Promise<void>) {
  const running = new Set<string>();
  return async (botId: string): Promise<void> => {
    if (running.has(botId)) return;
    running.add(botId);
    await operation(botId);
    running.delete(botId);
  };
}
