import type { ChatFailure } from '../conversationState';
import { NON_RETRYABLE_CHAT_CODES } from './chatFailure';
import type { SendMessageOptions } from './chatSession';
import type { RunAnswers } from './createInterruptAnswers';

/** What the person is told has gone wrong, together with what a retry does about it. */
export interface Trouble {
  failure: ChatFailure;
  /** Null when trying again would change nothing. */
  remedy: Remedy | null;
  /** The person is changing what it would send. */
  isWithdrawn?: boolean;
}

export type Remedy =
  | { kind: 'read the history' }
  | { kind: 'ask the bot' }
  | { kind: 'send the answers'; answers: RunAnswers }
  | FailedMessage;

interface FailedMessage {
  kind: 'send the message';
  text: string;
  options: SendMessageOptions & { messageId: string };
}

export const troubleWith = (failure: ChatFailure, remedy: Remedy): Trouble => ({
  failure,
  remedy: NON_RETRYABLE_CHAT_CODES.has(failure.code) ? null : remedy,
});

/** What a retry does now. */
export const remedyOf = (trouble: Trouble | null): Remedy | null =>
  trouble?.isWithdrawn ? null : (trouble?.remedy ?? null);

/** The message that did not get through, for all that is known. */
export const failedMessage = (trouble: Trouble | null): FailedMessage | null =>
  trouble?.remedy?.kind === 'send the message' ? trouble.remedy : null;

/** A reply broke off, or the history can't be had. */
export const isAboutReading = (trouble: Trouble | null): boolean =>
  trouble?.remedy?.kind === 'read the history';
