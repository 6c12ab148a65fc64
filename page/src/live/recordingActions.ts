// What becomes of a bot's recording as the person's requests go out and are answered.
import type { RecordingStatusResponse } from '@tovrane/shared/rest';
import type { ApiFailure } from '../api/apiFailure';
import { translate } from '../text/translation';
import {
  canStartRecording,
  NO_EVENTS,
  recordingFromStatus,
  recordingIdOf,
  type BotRecording,
} from './recordings';

export type RecordingAction = { botId: string } & (
  | { type: 'recording/starting' }
  | { type: 'recording/started'; recordingId: string }
  | { type: 'recording/startFailed'; error: ApiFailure }
  | { type: 'recording/stopping' }
  | { type: 'recording/stopFailed'; error: ApiFailure }
  | { type: 'recording/settled'; status: RecordingStatusResponse }
  | { type: 'recording/discarded' }
  | { type: 'recording/discardFailed'; error: ApiFailure }
  | { type: 'recording/skillVersion'; skillId: string }
);

export function recordingAfter(
  current: BotRecording | undefined,
  action: RecordingAction,
): BotRecording | undefined {
  switch (action.type) {
    case 'recording/starting':
      return canStartRecording(current) ? { kind: 'starting' } : current;
    case 'recording/started': {
      const { recordingId } = action;
      if (recordingIdOf(current) === recordingId) return current;
      return { kind: 'recording', recordingId, counts: NO_EVENTS, lastType: null, error: null };
    }
    case 'recording/startFailed':
      return current?.kind === 'starting'
        ? { kind: 'failed', recordingId: null, message: action.error.message }
        : current;
    case 'recording/stopping': {
      if (current?.kind !== 'recording') return current;
      const { error: _, ...recording } = current;
      return { ...recording, kind: 'stopping' };
    }
    case 'recording/stopFailed': {
      if (current?.kind !== 'stopping') return current;
      const error = translate('recording.stopFailed', { reason: action.error.message });
      return { ...current, kind: 'recording', error };
    }
    case 'recording/settled':
      return recordingFromStatus(current, action.status);
    case 'recording/discarded':
      return undefined;
    case 'recording/discardFailed':
      return current && 'error' in current
        ? {
            ...current,
            error: translate('recording.discardFailed', { reason: action.error.message }),
          }
        : current;
    case 'recording/skillVersion':
      return current?.kind === 'ready' ? { ...current, skillId: action.skillId } : current;
  }
}
