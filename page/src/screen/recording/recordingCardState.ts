// Where a recording stands, in words, and what can be done next.
import type { BotRecording, RecordingCounts } from '../../live/recordings';
import type { Translate } from '../../text/createTranslation';
import type { MessageKey } from '../../text/messages';

export interface RecordingCardAction {
  kind: 'teach' | 'stop' | 'discard' | 'review';
  label: string;
  emphasis: 'primary' | 'quiet' | 'danger';
  disabled?: boolean;
}

interface RecordingCardState {
  /** Something is captured right now: shows the dot. */
  indicator?: boolean;
  label?: string;
  counter?: string;
  message?: string;
  actions: RecordingCardAction[];
}

const RECORDING_WARNING_TEXTS = {
  TIME_LIMIT: 'screen.recordingCardState.stoppedAtTimeLimit',
  EVENT_LIMIT: 'screen.recordingCardState.stoppedAtEventLimit',
} as const;

const RECORDING_EVENT_KIND_LABELS = new Map<string | null, MessageKey>([
  ['pointer', 'screen.recordingCardState.capturedPointer'],
  ['key', 'screen.recordingCardState.capturedKey'],
  ['type', 'screen.recordingCardState.capturedTyping'],
]);

export function recordingCardState(
  recording: BotRecording | undefined,
  isLive: boolean,
  t: Translate,
): RecordingCardState {
  const action = (
    kind: RecordingCardAction['kind'],
    emphasis: RecordingCardAction['emphasis'],
    key: MessageKey,
  ): RecordingCardAction => ({ kind, emphasis, label: t(key) });
  const teach = (emphasis: 'primary' | 'quiet' = 'primary') =>
    isLive ? [action('teach', emphasis, 'screen.recordingCardState.teachATask')] : [];
  const stop = action('stop', 'danger', 'screen.recordingCardState.stop');
  const cancel = action('discard', 'quiet', 'screen.screenCard.cancel');
  const discard = action('discard', 'quiet', 'screen.recordingCardState.discard');

  switch (recording?.kind) {
    case undefined:
      return { actions: teach() };
    case 'starting':
      return { message: t('screen.recordingCardState.startingRecording'), actions: [] };
    case 'recording':
      return {
        indicator: true,
        label: t('screen.recordingCardState.recording'),
        counter: recordingCounterText(recording.counts, recording.lastType, t),
        message: recording.error ?? undefined,
        actions: [stop, cancel],
      };
    case 'stopping':
      return {
        indicator: true,
        label: t('screen.recordingCardState.stopping'),
        counter: recordingCounterText(recording.counts, recording.lastType, t),
        actions: [{ ...stop, disabled: true }],
      };
    case 'compiling':
      return {
        message: recording.error ?? t('screen.recordingCardState.compilingSkill'),
        actions: recording.error === null ? [cancel] : [],
      };
    case 'ready':
      return {
        message: recording.error ?? recordingReadyMessage(recording, t),
        actions:
          recording.skillId === null
            ? [...teach(), discard]
            : [
                ...teach('quiet'),
                action('review', 'primary', 'screen.recordingCardState.reviewDraft'),
                action('discard', 'danger', 'screen.recordingCardState.discardDraft'),
              ],
      };
    case 'failed':
      return { message: recording.message, actions: [...teach(), discard] };
  }
}

function recordingCounterText(
  { x11, cdp }: RecordingCounts,
  lastType: string | null,
  t: Translate,
): string {
  const count = x11 + cdp;
  const kind = RECORDING_EVENT_KIND_LABELS.get(lastType);
  return kind
    ? t('screen.recordingCardState.eventsWithKind', { count, kind: t(kind) })
    : t('screen.recordingCardState.events', { count });
}

function recordingReadyMessage(
  { warning, skillId, skillName }: Extract<BotRecording, { kind: 'ready' }>,
  t: Translate,
): string {
  const parts = warning ? [t(RECORDING_WARNING_TEXTS[warning])] : [];
  if (skillId !== null) {
    parts.push(
      skillName === null
        ? t('screen.recordingCardState.draftSkillIsReady')
        : t('screen.recordingCardState.draftSkillNamedIsReady', { name: skillName }),
    );
  }
  return parts.join(' ') || t('screen.recordingCardState.recordingFinished');
}
