/*
 * Keeps at most one current controller, and one store of call state that outlives every
 * controller. `start` makes a controller and lets it write its states into the store for as long
 * as it is the current one. The other calls are passed on to that controller, or fall away when
 * there is none. `leave` is what lets go of it.
 */
import type { ServerFrame } from '@tovrane/shared/ws';
import type { ApiClient } from '../../api/ApiClient';
import { startCall, updateCall } from '../../api/voice';
import { preferredMicrophoneId } from '../../preferences/microphone';
import { createStore, type Store } from '../../store/store';
import { defaultVoiceLineConnector } from './defaultVoiceLineConnector';
import {
  INITIAL_CALL_SNAPSHOT,
  VoiceCallController,
  type CallControllerDeps,
  type CallSnapshot,
} from './VoiceCallController';

/** The call of the moment. Without one, everything but `start` does nothing. */
export interface VoiceCall extends Pick<
  VoiceCallController,
  | 'setMuted'
  | 'runProgress'
  | 'approvalWaiting'
  | 'approvalsAnswered'
  | 'botStatusChanged'
  | 'catchUp'
> {
  snapshot: Store<CallSnapshot>;
  start(bot: CallControllerDeps['bot']): void;
  hangUp(): void;
  /** Hangs up, and keeps nothing of the call: the person turns to another bot. */
  leave(): void;
  /** What the orchestrator tells of the bot that is called. */
  receive(frame: ServerFrame): void;
  dismissError(): void;
}

export function createVoiceCall(
  client: ApiClient,
  sendToBot: CallControllerDeps['sendToBot'],
): VoiceCall {
  const snapshot = createStore(INITIAL_CALL_SNAPSHOT);
  let current: VoiceCallController | null = null;
  return {
    snapshot,
    start(bot) {
      // A controller whose call is over stays here in phase `idle`, and only then may a new one
      // take its place.
      if (current && current.state.phase !== 'idle') return;
      const call = new VoiceCallController({
        bot,
        start: (botId) => startCall(client, botId),
        update: (callId, body) => updateCall(client, callId, body),
        connect: defaultVoiceLineConnector,
        microphone: () => preferredMicrophoneId(),
        sendToBot,
        // Drops what an earlier controller still reports after `leave` or a new `start`, or it
        // would overwrite the newer state.
        onChange: (state) => call === current && snapshot.set(state),
      });
      // Set before `call.start()`, or states reported while that call is still starting would fail
      // the comparison in `onChange` and be lost.
      current = call;
      void call.start();
    },
    hangUp: () => void current?.hangUp(),
    leave() {
      void current?.hangUp();
      // Let go of at once, without waiting for the hang-up, so its last states can't undo the
      // reset below.
      current = null;
      snapshot.set(INITIAL_CALL_SNAPSHOT);
    },
    setMuted: (isMuted) => current?.setMuted(isMuted),
    runProgress: (text) => current?.runProgress(text),
    approvalWaiting: () => current?.approvalWaiting(),
    approvalsAnswered: () => current?.approvalsAnswered(),
    botStatusChanged: (status) => current?.botStatusChanged(status),
    catchUp: (replyTo) => current?.catchUp(replyTo),
    receive(frame) {
      if (frame.type === 'run.settled') current?.runSettled(frame.payload);
    },
    // Clears the error in the store alone and keeps the other fields.
    dismissError: () => snapshot.set({ ...snapshot.get(), error: null }),
  };
}
