// What the orchestrator notes down with each message of the protocol.
import type { Message } from '@ag-ui/core';
import { TovraneMessageMetadataSchema, type TovraneMessageMetadata } from '@tovrane/shared/rest';
import { z } from '@tovrane/shared/zod';
import { oncePerObject } from './oncePerObject';

export const DEFAULT_MESSAGE_METADATA: TovraneMessageMetadata = {
  author: 'BOT',
  fromBotId: null,
  runId: null,
  sequence: 0,
  stopReason: null,
  taskId: null,
  routineId: null,
  chainId: null,
  hopCount: 0,
  startsTopic: false,
  attachments: [],
};

/** Each field counts by itself: one that can't be read takes nothing else with it. */
const RunNotesSchema = z.object({
  createdAt: z.union([z.number(), z.string()]).optional().catch(undefined),
  run: z.object({ id: z.string() }).optional().catch(undefined),
  /** Anything here says that the output was refused. */
  toolResultOutcome: z.unknown().optional(),
  toolResult: z
    .object({ content: z.unknown(), state: z.unknown(), error: z.unknown() })
    .partial()
    .optional()
    .catch(undefined),
  toolCallMetadata: z
    .record(
      z.string(),
      z
        .object({
          approval: z.object({
            needsApproval: z.boolean().optional(),
            approved: z.boolean().optional(),
          }),
        })
        .optional()
        .catch(undefined),
    )
    .optional()
    .catch(undefined),
  structuredOutput: z.record(z.string(), z.unknown()).optional().catch(undefined),
  uiResources: z.array(z.unknown()).optional().catch(undefined),
});
type RunNotes = z.infer<typeof RunNotesSchema>;

const AUTHOR_BY_ROLE: Partial<Record<Message['role'], TovraneMessageMetadata['author']>> = {
  user: 'USER',
  system: 'SYSTEM',
};

export const messageMetadata = oncePerObject(
  (message: Message): TovraneMessageMetadata =>
    TovraneMessageMetadataSchema.safeParse(message.metadata?.tovrane).data ?? {
      ...DEFAULT_MESSAGE_METADATA,
      author: AUTHOR_BY_ROLE[message.role] ?? 'BOT',
    },
);

export const runNotes = oncePerObject(
  (message: Message): RunNotes => RunNotesSchema.safeParse(message.metadata?.tanstack).data ?? {},
);

/** Whether a message comes from that run. One that tells nothing of itself has only just come. */
export const isOfRun = (message: Message, runId: string): boolean =>
  message.metadata === undefined || runOf(message) === runId;

/** Null for what the person and teammates wrote. */
export const runOf = (message: Message): string | null =>
  runNotes(message).run?.id ?? messageMetadata(message).runId;
