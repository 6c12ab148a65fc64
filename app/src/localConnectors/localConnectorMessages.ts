// What workers report and ask, and what pages answer, read leniently: one odd
// detail from a coding agent must not hide its question from the person.
import {
  LocalConnectorHarnessIdSchema,
  LocalConnectorReportModeSchema,
} from '@tovrane/shared/connectors';
import { readableItems, z } from '@tovrane/shared/zod';

const optionalText = z.string().optional().catch(undefined);

const PermissionOptionSchema = z.object({
  optionId: z.string(),
  name: z.string(),
  wholeName: optionalText,
  kind: z.enum(['allow_once', 'allow_always', 'reject_once', 'reject_always']),
});

const FileSchema = z.object({ path: z.string(), isOutside: z.boolean() });
const ChangeSchema = FileSchema.extend({ oldText: z.string(), newText: z.string() });

export const WorkerMessageSchema = z.discriminatedUnion('type', [
  z.object({
    type: z.literal('state'),
    state: z
      .enum(['connecting', 'online', 'busy', 'reconnecting', 'error', 'stopped'])
      .optional()
      .catch(undefined),
    harnesses: readableItems(LocalConnectorHarnessIdSchema).optional().catch(undefined),
    error: optionalText,
    permanent: z.literal(true).optional().catch(undefined),
  }),
  z.object({
    type: z.literal('confirm_task'),
    requestId: z.string(),
    request: z.object({
      botName: z.string(),
      workspaceName: z.string(),
      relativeCwd: z.string(),
      harness: LocalConnectorHarnessIdSchema,
      reportMode: LocalConnectorReportModeSchema,
      prompt: z.string(),
      verifyCommand: optionalText,
    }),
  }),
  z.object({
    type: z.literal('request_permission'),
    requestId: z.string(),
    request: z.object({
      title: z.string().catch('Tool action'),
      action: optionalText,
      files: readableItems(FileSchema).optional().catch(undefined),
      changes: readableItems(ChangeSchema).optional().catch(undefined),
      input: z.record(z.string(), z.unknown()).optional().catch(undefined),
      toolKind: z.string().catch('other'),
      locations: readableItems(z.string()).catch([]),
      options: readableItems(PermissionOptionSchema).catch([]),
    }),
  }),
  z.object({ type: z.literal('prompt_cancelled'), requestId: z.string() }),
]);
export type WorkerMessage = z.infer<typeof WorkerMessageSchema>;

/** Anything but a clear yes is a no. */
export const PromptAnswerSchema = z.discriminatedUnion('kind', [
  z.object({
    kind: z.literal('confirm_task'),
    requestId: z.string(),
    approved: z.boolean().catch(false),
  }),
  z.object({
    kind: z.literal('request_permission'),
    requestId: z.string(),
    outcome: z.enum(['selected', 'cancelled']).catch('cancelled'),
    optionId: optionalText,
  }),
]);
export type PromptAnswer = z.infer<typeof PromptAnswerSchema>;
