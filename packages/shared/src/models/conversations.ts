// A bot's conversation: its messages, their attachments and the turns they start.
import { MessageAuthorSchema, TurnStatusSchema } from '../enums';
import { FileNameSchema } from '../file-name';
import { CuidSchema, DateTimeSchema, JsonSchema } from '../primitives';
import { z } from '../zod';

export const ConversationSchema = z.object({
  id: CuidSchema,
  botId: CuidSchema,
  createdAt: DateTimeSchema,
});
export type Conversation = z.infer<typeof ConversationSchema>;

export const AttachmentKindSchema = z.enum(['FILE', 'VOICE_NOTE']);
export type AttachmentKind = z.infer<typeof AttachmentKindSchema>;

export const AttachmentSchema = z.object({
  id: CuidSchema,
  messageId: CuidSchema,
  filename: FileNameSchema,
  mimeType: z.string().min(1),
  sizeBytes: z.int().nonnegative(),
  storageKey: z.string().min(1),
  kind: AttachmentKindSchema.default('FILE'),
  /** The length of a voice note, when it is known. */
  durationMs: z.int().nonnegative().nullable().default(null),
});
export type Attachment = z.infer<typeof AttachmentSchema>;

export const MessageSchema = z.object({
  id: CuidSchema,
  conversationId: CuidSchema,
  author: MessageAuthorSchema,
  /** The bot that wrote it; in a message between bots not the one whose conversation holds it. */
  fromBotId: CuidSchema.nullable(),
  content: z.string(),
  parts: JsonSchema.nullable(),
  /** An open set: any value but "stop" and "tool-calls" marks a reply that did not finish. */
  stopReason: z.string().nullable(),
  /** The conversation between bots that the message belongs to. */
  chainId: CuidSchema.nullable(),
  /** How often that conversation has gone from bot to bot. */
  hopCount: z.int().nonnegative(),
  taskId: CuidSchema.nullable().default(null),
  /** The routine that posted the message. */
  routineId: CuidSchema.nullable().default(null),
  /** The bot reads nothing before the newest such message; the person still sees it. */
  startsTopic: z.boolean().default(false),
  createdAt: DateTimeSchema,
});
export type Message = z.infer<typeof MessageSchema>;

export const MessageWithAttachmentsSchema = MessageSchema.extend({
  attachments: z.array(AttachmentSchema),
});
export type MessageWithAttachments = z.infer<typeof MessageWithAttachmentsSchema>;

/** One turn of a bot's agent. The four token counts do not overlap. */
export const AgentTurnSchema = z.object({
  id: CuidSchema,
  botId: CuidSchema,
  triggerMessageId: CuidSchema,
  status: TurnStatusSchema,
  stepIndex: z.int().nonnegative(),
  /** The results of the completed steps, as a list. */
  steps: JsonSchema,
  inputTokens: z.int().nonnegative(),
  outputTokens: z.int().nonnegative(),
  cachedInputTokens: z.int().nonnegative(),
  cacheCreationTokens: z.int().nonnegative(),
  startedAt: DateTimeSchema,
  endedAt: DateTimeSchema.nullable(),
  stopReason: z.string().nullable(),
});
export type AgentTurn = z.infer<typeof AgentTurnSchema>;
