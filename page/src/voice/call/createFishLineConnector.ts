import type { FishCallLine, FishCallSession } from '@tovrane/shared/rest';
import { translate } from '../../text/translation';
import { answerAskBot, type VoiceLineConnector } from './voiceLine';

export type FishAgentMode = 'listening' | 'speaking' | 'thinking';

/** What the agent's side is started with. */
export interface FishAgentOptions {
  sessionToken: FishCallSession;
  inputDeviceId?: string;
  signal: AbortSignal;
  clientTools: Record<string, (parameters?: { request?: unknown }) => string>;
  onConnect(sessionId: string): void;
  onDisconnect(): void;
  onModeChange(mode: FishAgentMode): void;
  onUserTranscript(transcript: { segmentId: string; isFinal: boolean }): void;
  onAgentResponse(text: string): void;
  onError(): void;
}

export interface FishAgentSession {
  /** Null until the agent is ready. */
  readonly mode: FishAgentMode | null;
  /** Without audio, the agent answers in writing alone. */
  sendUserMessage(text: string, options: { audio: boolean }): void;
  sendUserActivity(): void;
  setMicMuted(isMuted: boolean): Promise<void>;
  end(): Promise<void>;
}

/** How long the agent must have listened quietly before it is told something on the side. */
const FISH_QUIET_SPELL_MS = 1200;

/** What was sent as text comes back as if it had been said. */
const TYPED_SEGMENT_PREFIX = 'typed_';

/**
 * Their agent can't be told anything on the side, so an update is a message that it answers without
 * a sound. One in the middle of a talk would interrupt it: updates wait for a quiet moment, and only
 * the latest is sent.
 */
export const createFishLineConnector =
  (
    startSession: (options: FishAgentOptions) => Promise<FishAgentSession>,
  ): VoiceLineConnector<FishCallLine> =>
  async ({ line, askBot, events, inputDeviceId, signal }) => {
    let session: FishAgentSession | null = null;
    let mode: FishAgentMode | null = null;
    let lastActivityAt = Date.now();
    let heldUpdate: string | null = null;
    let quietSpell: ReturnType<typeof setTimeout> | undefined;
    /** What the agent answers to an update is not for the person. */
    let suppressCaptions = false;
    let lineEnded = false;

    function clearQuietSpell() {
      clearTimeout(quietSpell);
      quietSpell = undefined;
    }

    function awaitQuietSpell() {
      clearQuietSpell();
      if (heldUpdate === null || !session || lineEnded || mode !== 'listening') return;
      const quietFor = Date.now() - lastActivityAt;
      quietSpell = setTimeout(sendUpdate, Math.max(0, FISH_QUIET_SPELL_MS - quietFor));
    }

    function sendUpdate() {
      quietSpell = undefined;
      if (heldUpdate === null) return;
      const update = heldUpdate;
      heldUpdate = null;
      suppressCaptions = true;
      session?.sendUserMessage(update, { audio: false });
    }

    function noteActivity() {
      lastActivityAt = Date.now();
      awaitQuietSpell();
    }

    function end() {
      lineEnded = true;
      heldUpdate = null;
      clearQuietSpell();
    }

    const started = await startSession({
      sessionToken: line.session,
      ...(inputDeviceId !== undefined && { inputDeviceId }),
      signal,
      clientTools: {
        ask_bot: ({ request } = {}) =>
          answerAskBot(askBot, typeof request === 'string' ? request : ''),
      },
      onConnect: events.connected,
      onDisconnect() {
        end();
        events.disconnected();
      },
      onModeChange(next) {
        const previous = mode;
        mode = next;
        if (next !== 'listening') clearQuietSpell();
        else if (previous !== 'listening') noteActivity();
        events.agentSpeech(next === 'speaking');
      },
      onUserTranscript({ segmentId, isFinal }) {
        if (segmentId.startsWith(TYPED_SEGMENT_PREFIX)) return;
        noteActivity();
        if (!isFinal) return;
        suppressCaptions = false;
        events.userLine();
      },
      onAgentResponse(text) {
        if (!suppressCaptions) events.agentLine(text);
      },
      onError: () => events.failed(translate('voice.callSession.connectionProblem')),
    });
    session = started;
    if (mode === null) {
      mode = started.mode;
      lastActivityAt = Date.now();
    }
    return {
      sendUserMessage(text) {
        suppressCaptions = false;
        started.sendUserMessage(text, { audio: true });
        noteActivity();
      },
      sendContextualUpdate(text) {
        if (lineEnded) return;
        heldUpdate = text;
        if (quietSpell === undefined) awaitQuietSpell();
      },
      sendUserActivity: () => started.sendUserActivity(),
      // The person is shown as muted or not, whether or not this works.
      setMicMuted: (isMuted) => void started.setMicMuted(isMuted).catch(() => {}),
      async endSession() {
        end();
        await started.end();
      },
    };
  };
