// What a conversation shows, row by row. `createRowBuilder` makes the rows.
import type { AttachmentKind } from '@tovrane/shared/models';

export interface TranscriptRowModel {
  /** The message's id. */
  id: string;
  author: 'USER' | 'BOT' | 'SYSTEM';
  parts: readonly TranscriptPart[];
  /** Empty when the time can't be read, as `dateLabel` is. */
  timeLabel: string;
  dateLabel: string;
  /** Epoch milliseconds. */
  createdAt: number;
  stopReason: string | null;
  /** Set while the row is still being written. */
  live?: true;
  attachments?: readonly RowAttachment[];
  /** On a message of the person: the task that it started. */
  taskId?: string;
  /** The conversation between bots that the message belongs to. */
  chainId?: string;
  startsTopic?: true;
  /** The teammate that wrote it; absent when this thread's own bot did. */
  fromBotId?: string;
}

export interface RowAttachment {
  id: string;
  filename: string;
  mimeType: string;
  sizeBytes: number;
  kind: AttachmentKind;
  durationMs: number | null;
}

export type TranscriptPart =
  | TextPart
  | WorkNotePart
  | ReasoningBlockPart
  | ToolActivity
  | UnclaimedResultPart
  | DeliveryReceiptsPart
  | UnknownPart;

interface TextPart {
  type: 'text';
  text: string;
  /** The person's own words, which are shown as typed. */
  verbatim?: true;
}

/** What a bot said on the way, between its tool calls. */
interface WorkNotePart {
  type: 'work-note';
  text: string;
}

export interface ReasoningBlockPart {
  type: 'reasoning-block';
  text: string;
  state?: 'streaming';
}

export interface ToolActivity {
  type: 'tool-activity';
  calls: readonly ToolCallRow[];
}

/** How a tool call ended whose call is not in the loaded history. */
export type UnclaimedResultPart =
  | { type: 'tool-result'; toolCallId: string; output: string }
  | { type: 'tool-error'; toolCallId: string; error: unknown }
  | { type: 'tool-output-denied'; toolCallId: string };

interface DeliveryReceiptsPart {
  type: 'delivery-receipts';
  receipts: readonly DeliveryReceipt[];
}

/** Something that only a newer client can show. */
interface UnknownPart {
  type: 'unknown';
  name: string;
}

/** One call with all that is known of it. */
export interface ToolCallRow {
  type: 'tool-call';
  toolCallId: string;
  /** For a call through a plugin: the plugin's own tool. */
  toolName: string;
  /** As the person changed it, if they did. Absent when the arguments can't be read. */
  input?: unknown;
  status: ToolCallStatus;
  output?: string;
  /** Why the call failed. */
  detail?: string;
  /** What the person said when they were asked to approve it. */
  answer?: 'approved' | 'declined';
}

export type ToolCallStatus = 'running' | 'awaiting-approval' | 'ok' | 'error' | 'denied';

export interface DeliveryReceipt {
  /** Of the notice that told of the delivery. */
  id: string;
  recipient: string;
  timeLabel: string;
}

/** A message between bots, as it is looked for in the other bot's conversation. */
export interface PeerExchangeFocus {
  /** The bot whose conversation opens. */
  botId: string;
  chainId: string | null;
  /** Epoch milliseconds. */
  timestamp: number;
  excerpt: string;
}
