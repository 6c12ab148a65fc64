// One voice call's line to a speech provider, the same whichever provider it is. A voice
// agent of theirs talks with the person, and has one tool: to ask the bot for something.
import type { CallLine } from '@tovrane/shared/rest';

export interface VoiceLineOptions<Line extends CallLine = CallLine> {
  line: Line;
  /** Hands a spoken request on and answers at once, long before the bot does. */
  askBot(request: string): string;
  events: VoiceLineEvents;
  /** The system's microphone without it. */
  inputDeviceId?: string;
  /** Gives up what is still connecting, at once: the person has hung up. */
  signal: AbortSignal;
}

export interface VoiceLineEvents {
  connected(conversationId: string): void;
  disconnected(): void;
  /** The agent has said something, in full. */
  agentLine(text: string): void;
  userLine(): void;
  userSpeech(isSpeaking: boolean): void;
  agentSpeech(isSpeaking: boolean): void;
  /** The line goes on, unless `disconnected` follows. */
  failed(message: string): void;
}

export interface VoiceLineConnection {
  /** In the person's name: the agent answers aloud. */
  sendUserMessage(text: string): void;
  /** For the agent to know, without a word about it. */
  sendContextualUpdate(text: string): void;
  /** Keeps the agent from asking whether anybody is still there. */
  sendUserActivity(): void;
  setMicMuted(isMuted: boolean): void;
  endSession(): Promise<void>;
}

export type VoiceLineConnector<Line extends CallLine = CallLine> = (
  options: VoiceLineOptions<Line>,
) => Promise<VoiceLineConnection>;

/** What the agent's tool answers for whatever it was called with. */
export const answerAskBot = (askBot: (request: string) => string, request: string): string =>
  request ? askBot(request) : 'Nothing was asked.';
