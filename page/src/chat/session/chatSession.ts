// What the thread knows of its session, which talks to the chat endpoint.
import type { Message } from '@ag-ui/core';
import type { ToolApprovalAnswer } from '@tovrane/shared/tool-policy';
import type { ChatForwardedProps } from '@tovrane/shared/rest';
import type { CodingTaskProgress } from '../../messages/codingTaskProgress';
import type { RowAttachment } from '../../messages/transcriptRow';
import type { ChatFailure } from '../conversationState';

export interface ChatSession {
  getSnapshot(): ChatSessionSnapshot;
  subscribe(listener: () => void): () => void;
  /** Loads the history and follows the runs, until `dispose`. May be called again after that. */
  start(): void;
  dispose(): void;
  /** Reads no further in the run of the moment. */
  stop(): void;
  /** Gives the message's id, or fails; the snapshot has the failure then. */
  sendMessage(text: string, options?: SendMessageOptions): Promise<string>;
  /** The attachments of a message that went out this time, else null. */
  retry(): Promise<readonly string[] | null>;
  /** Fetches what was said while nobody could tell, unless the bot or the person is at it. */
  catchUp(): void;
  loadOlderMessages(): Promise<void>;
  setMessages(messages: Message[]): void;
  appendStored(message: Message): void;
}

export interface SendMessageOptions {
  messageId?: string;
  /** For the row that shows the message at once. */
  attachments?: readonly RowAttachment[];
  body?: ChatForwardedProps;
  /** Whoever sends tells the person if the bot has gone on to another run. */
  quietConflict?: boolean;
}

/** Stays the same object until something in it changes. */
export interface ChatSessionSnapshot {
  messages: readonly Message[];
  interrupts: readonly SessionInterrupt[];
  /** A run is read, or waits to be. */
  sessionGenerating: boolean;
  activeRunId: string | null;
  /** Epoch milliseconds. */
  startedAt?: number;
  /** A message or an answer is on its way. */
  isLoading: boolean;
  /** The way of an answer to the run that asked. */
  resuming: boolean;
  retrying: boolean;
  canRetry: boolean;
  hasOlderMessages: boolean;
  codingProgress: ReadonlyMap<string, CodingTaskProgress>;
  error?: ChatFailure;
}

/** Something that a run waits for. */
export interface SessionInterrupt {
  kind: 'generic';
  definitionId?: string;
  payload: unknown;
  /** "error" when the answer did not get through. */
  status: 'pending' | 'error';
  resolveInterrupt(answer: ToolApprovalAnswer): void;
}

/** Tells the session of runs that it has not started itself. */
export interface RunAnnouncer {
  subscribe(listener: (runId: string) => void): () => void;
  announce(runId: string): void;
}
