// What the chat endpoint takes and answers beside the streams of its runs.
import { MessageAuthorSchema } from '../enums';
import { AttachmentSchema } from '../models';
import { CuidSchema, JsonSchema } from '../primitives';
import { QueryBooleanSchema, queryInteger } from '../query';
import { z } from '../zod';
import { ChainIdSchema } from './workflows';

const RunIdSchema = z.string().min(1).max(128);

/** Asks for a run's events after a given one. */
export const ChatJoinQuerySchema = z.strictObject({
  runId: RunIdSchema,
  /** The id of the last event received, or "-1" before the first. */
  offset: z
    .string()
    .regex(/^(-1|0|[1-9]\d{0,18})$/)
    .optional(),
});
export type ChatJoinQuery = z.input<typeof ChatJoinQuerySchema>;

/** Asks for a page of the thread's history. */
export const ChatHydrateQuerySchema = z.strictObject({
  threadId: z.string().min(1).max(128),
  limit: queryInteger(1, 500).optional(),
  /** The cursor of an earlier answer, for the page before it. */
  before: z.string().min(1).max(256).optional(),
});
export type ChatHydrateQuery = z.input<typeof ChatHydrateQuerySchema>;

export const ChatQuerySchema = z.union([ChatJoinQuerySchema, ChatHydrateQuerySchema]);
export type ChatQuery = z.infer<typeof ChatQuerySchema>;

export const ChatHydrationSchema = z.object({
  /** Oldest first; each carries our own record in its metadata. */
  messages: z.array(JsonSchema),
  activeRun: z
    .object({ runId: z.string().min(1), startedAt: z.int().nonnegative().optional() })
    .nullable(),
  /** What still waits for the person's answer. */
  interrupts: z.object({ runId: z.string().min(1), pending: z.array(JsonSchema) }).nullable(),
  page: z
    .discriminatedUnion('truncated', [
      z.object({ truncated: z.literal(false) }),
      z.object({ truncated: z.literal(true), cursor: z.string().min(1) }),
    ])
    .optional(),
});
export type ChatHydration = z.infer<typeof ChatHydrationSchema>;

/** What a run's input carries besides the protocol's own fields. */
export const ChatForwardedPropsSchema = z.strictObject({
  /** The uploads that the new message claims. */
  attachmentIds: z.array(CuidSchema).optional(),
  /** The run that "Stop and send" interrupts; when another is active by then, nothing is stopped. */
  interruptRunId: RunIdSchema.optional(),
});
export type ChatForwardedProps = z.infer<typeof ChatForwardedPropsSchema>;

export const TranscriptAttachmentSchema = AttachmentSchema.omit({
  messageId: true,
  storageKey: true,
});
export type TranscriptAttachment = z.infer<typeof TranscriptAttachmentSchema>;

/** Stands in the metadata of every message of the history, under "tovrane". */
export const TovraneMessageMetadataSchema = z.object({
  author: MessageAuthorSchema,
  /** This thread's own bot, or the teammate that sent the message. */
  fromBotId: CuidSchema.nullable(),
  runId: RunIdSchema.nullable(),
  sequence: z.int(),
  /** Why a reply stopped short. */
  stopReason: z.string().nullable(),
  taskId: CuidSchema.nullable(),
  routineId: CuidSchema.nullable(),
  chainId: ChainIdSchema.nullable(),
  hopCount: z.int().nonnegative(),
  startsTopic: z.boolean(),
  attachments: z.array(TranscriptAttachmentSchema),
});
export type TovraneMessageMetadata = z.infer<typeof TovraneMessageMetadataSchema>;

export const SendMessageBodySchema = z
  .object({
    content: z.string().max(100_000).optional(),
    attachmentIds: z.array(CuidSchema).optional(),
  })
  .refine(
    ({ content = '', attachmentIds = [] }) => content.trim() !== '' || attachmentIds.length > 0,
    { error: 'a message needs text or at least one attachment' },
  );
export type SendMessageBody = z.input<typeof SendMessageBodySchema>;

export const DeleteMessagesQuerySchema = z.object({
  /** Also erases what the bot learned from the messages. */
  forget: QueryBooleanSchema.default(false),
});
export type DeleteMessagesQuery = z.infer<typeof DeleteMessagesQuerySchema>;

export const DeleteMessagesResponseSchema = z.object({
  deletedCount: z.int().nonnegative(),
  forgottenCount: z.int().nonnegative(),
});
export type DeleteMessagesResponse = z.infer<typeof DeleteMessagesResponseSchema>;
