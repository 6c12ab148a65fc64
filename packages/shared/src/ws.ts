// The frames of the app's socket, on which the orchestrator tells a page what changed.
import { ConnectorStatusPayloadSchema } from './connectors';
import {
  BotStatusSchema,
  CaptureLayerSchema,
  McpStatusSchema,
  RecordingStateSchema,
  SandboxStateSchema,
} from './enums';
import { AttachmentSchema, MessageWithAttachmentsSchema } from './models';
import { CuidSchema, EpochMsSchema, JsonSchema } from './primitives';
import { ScreenControlPayloadSchema, ScreenControlStatePayloadSchema } from './seat-control';
import { ApprovalBindingSchema } from './tool-policy';
import { z } from './zod';

/** The newest form of server frames that we can read. */
export const WIRE_VERSION = 2;

/** The envelope of every frame, whichever way it goes. */
export const WsFrameSchema = z.object({
  id: z.uuid(),
  type: z.string().min(1),
  /** Listeners of one bot get only the frames that name it here. */
  botId: CuidSchema.optional(),
  ts: EpochMsSchema,
  wireVersion: z.int().nonnegative().optional(),
  payload: z.unknown(),
});
/**
 * `payload` is unknown in this type; it gets its shape only in the unions below, where the frame
 * type is known.
 */
export type WsFrame = z.infer<typeof WsFrameSchema>;

export const MessageCreatedPayloadSchema = MessageWithAttachmentsSchema;
export type MessageCreatedPayload = z.infer<typeof MessageCreatedPayloadSchema>;

/**
 * The payload names no bot, so only the envelope's `botId` can tell which bot the message belongs
 * to.
 */
export const MessageAttachmentsPayloadSchema = z.object({
  messageId: CuidSchema,
  attachments: z.array(AttachmentSchema),
});
export type MessageAttachmentsPayload = z.infer<typeof MessageAttachmentsPayloadSchema>;

/**
 * `messageIds` may be empty. `cleared` is either true or absent, so a frame with `cleared: false`
 * is malformed.
 */
export const MessageDeletedPayloadSchema = z.object({
  botId: CuidSchema,
  messageIds: z.array(CuidSchema),
  /** The whole conversation is gone, whatever `messageIds` lists. */
  cleared: z.literal(true).optional(),
});
export type MessageDeletedPayload = z.infer<typeof MessageDeletedPayloadSchema>;

export const BotStatusPayloadSchema = z.object({ botId: CuidSchema, status: BotStatusSchema });
export type BotStatusPayload = z.infer<typeof BotStatusPayloadSchema>;

/**
 * Any text of 1 to 128 characters: the ids of threads and runs are not held to the cuid form.
 */
const RunTextIdSchema = z.string().min(1).max(128);

export const RunStartedPayloadSchema = z.object({
  botId: CuidSchema,
  threadId: RunTextIdSchema,
  runId: RunTextIdSchema,
});
export type RunStartedPayload = z.infer<typeof RunStartedPayloadSchema>;

export const RunSettledOutcomeSchema = z.enum(['completed', 'failed', 'stopped']);
export type RunSettledOutcome = z.infer<typeof RunSettledOutcomeSchema>;

/**
 * Extends the payload of the start, so both frames carry the same three ids and a page can match
 * the end of a run to its beginning. `reply` must be present, and is null where there is no text.
 */
export const RunSettledPayloadSchema = RunStartedPayloadSchema.extend({
  /** The messages that the run answered. */
  messageIds: z.array(RunTextIdSchema).min(1).max(50),
  outcome: RunSettledOutcomeSchema,
  reply: z.string().nullable(),
});
export type RunSettledPayload = z.infer<typeof RunSettledPayloadSchema>;

/**
 * Tells which bot changed and how, but none of its new values; a page that needs them has to get
 * them elsewhere.
 */
export const BotsChangedPayloadSchema = z.object({
  botId: CuidSchema,
  change: z.enum(['created', 'updated', 'deleted']),
});
export type BotsChangedPayload = z.infer<typeof BotsChangedPayloadSchema>;

export const TurnStepPayloadSchema = z.object({
  botId: CuidSchema,
  turnId: CuidSchema,
  stepIndex: z.int().nonnegative(),
  toolName: z.string().min(1).optional(),
});
export type TurnStepPayload = z.infer<typeof TurnStepPayloadSchema>;

/**
 * The size is required in every state and must be above zero, even where the state has no use for
 * it.
 */
export const SandboxStatePayloadSchema = z.object({
  botId: CuidSchema,
  state: SandboxStateSchema,
  widthPx: z.int().positive(),
  heightPx: z.int().positive(),
});
export type SandboxStatePayload = z.infer<typeof SandboxStatePayloadSchema>;

/**
 * `type` is the kind of the captured event, not the type of the frame, and any non-empty text will
 * do. As `counts` holds totals, a page that missed a frame is right again after the next.
 */
export const RecordingEventPayloadSchema = z.object({
  recordingId: CuidSchema,
  layer: CaptureLayerSchema,
  type: z.string().min(1),
  /** All events captured so far. */
  counts: z.object({ x11: z.int().nonnegative(), cdp: z.int().nonnegative() }),
});
export type RecordingEventPayload = z.infer<typeof RecordingEventPayloadSchema>;

export const RecordingStatePayloadSchema = z.object({
  recordingId: CuidSchema,
  state: RecordingStateSchema,
});
export type RecordingStatePayload = z.infer<typeof RecordingStatePayloadSchema>;

export const SkillCompiledPayloadSchema = z.object({
  recordingId: CuidSchema,
  skillId: CuidSchema,
  name: z.string().min(1),
});
export type SkillCompiledPayload = z.infer<typeof SkillCompiledPayloadSchema>;

/**
 * `toolCallId` ties the exchange together: the page sends it back in `approval.respond`, and
 * `approval.resolved` names it again.
 */
export const ApprovalRequestedPayloadSchema = z.object({
  botId: CuidSchema,
  turnId: CuidSchema,
  toolCallId: z.string().min(1),
  toolName: z.string().min(1),
  args: JsonSchema,
  binding: ApprovalBindingSchema,
});
export type ApprovalRequestedPayload = z.infer<typeof ApprovalRequestedPayloadSchema>;

export const ApprovalResolvedPayloadSchema = z.object({
  botId: CuidSchema,
  turnId: CuidSchema,
  toolCallId: z.string().min(1),
  approved: z.boolean(),
  reason: z.string().optional(),
});
export type ApprovalResolvedPayload = z.infer<typeof ApprovalResolvedPayloadSchema>;

export const McpStatusPayloadSchema = z.object({
  serverId: CuidSchema,
  status: McpStatusSchema,
  toolCount: z.int().nonnegative(),
  lastError: z.string().optional(),
});
export type McpStatusPayload = z.infer<typeof McpStatusPayloadSchema>;

/**
 * Present and true, or absent. With `deleted: false` refused, there is just one way to say that a
 * thing still exists.
 */
const DeletedSchema = z.literal(true).optional();

/**
 * Carries the id alone, as the three payloads below do, so a page learns that its copy is out of
 * date but not what changed.
 */
export const TaskChangedPayloadSchema = z.object({ taskId: CuidSchema, deleted: DeletedSchema });
export type TaskChangedPayload = z.infer<typeof TaskChangedPayloadSchema>;

export const ProjectChangedPayloadSchema = z.object({
  projectId: CuidSchema,
  deleted: DeletedSchema,
});
export type ProjectChangedPayload = z.infer<typeof ProjectChangedPayloadSchema>;

export const GoalChangedPayloadSchema = z.object({ goalId: CuidSchema, deleted: DeletedSchema });
export type GoalChangedPayload = z.infer<typeof GoalChangedPayloadSchema>;

export const DeliverableChangedPayloadSchema = z.object({
  deliverableId: CuidSchema,
  deleted: DeletedSchema,
});
export type DeliverableChangedPayload = z.infer<typeof DeliverableChangedPayloadSchema>;

export const ErrorPayloadSchema = z.object({
  /** An open set, which includes the refusals of seat control. */
  code: z.string().min(1),
  message: z.string(),
  detail: JsonSchema.optional(),
});
export type ErrorPayload = z.infer<typeof ErrorPayloadSchema>;

export const ScreenSubscribePayloadSchema = z.object({ botId: CuidSchema });
export type ScreenSubscribePayload = z.infer<typeof ScreenSubscribePayloadSchema>;

export const ScreenUnsubscribePayloadSchema = z.object({ botId: CuidSchema });
export type ScreenUnsubscribePayload = z.infer<typeof ScreenUnsubscribePayloadSchema>;

/**
 * Strict, where the other payloads defined here drop unknown fields: a page that sent `always:
 * true` would otherwise have its wish silently ignored and the call approved just once.
 */
export const ApprovalRespondPayloadSchema = z.strictObject({
  toolCallId: z.string().min(1),
  approved: z.boolean(),
  reason: z.string().optional(),
  /** The arguments to run the call with instead of the proposed ones. */
  editedArgs: JsonSchema.optional(),
});
export type ApprovalRespondPayload = z.infer<typeof ApprovalRespondPayloadSchema>;

/**
 * Names the bot but no run or turn, so a page cannot pick out one of them to cancel.
 */
export const BotCancelPayloadSchema = z.object({ botId: CuidSchema });
export type BotCancelPayload = z.infer<typeof BotCancelPayloadSchema>;

/** What the orchestrator sends: each frame type with its payload. */
export const ServerEventSchemas = {
  'message.created': MessageCreatedPayloadSchema,
  'message.attachments': MessageAttachmentsPayloadSchema,
  'message.deleted': MessageDeletedPayloadSchema,
  'bot.status': BotStatusPayloadSchema,
  'run.started': RunStartedPayloadSchema,
  'run.settled': RunSettledPayloadSchema,
  'bots.changed': BotsChangedPayloadSchema,
  'turn.step': TurnStepPayloadSchema,
  'screen.control.state': ScreenControlStatePayloadSchema,
  'sandbox.state': SandboxStatePayloadSchema,
  'recording.event': RecordingEventPayloadSchema,
  'recording.state': RecordingStatePayloadSchema,
  'skill.compiled': SkillCompiledPayloadSchema,
  'approval.requested': ApprovalRequestedPayloadSchema,
  'approval.resolved': ApprovalResolvedPayloadSchema,
  'mcp.status': McpStatusPayloadSchema,
  'connector.status': ConnectorStatusPayloadSchema,
  'task.changed': TaskChangedPayloadSchema,
  'project.changed': ProjectChangedPayloadSchema,
  'goal.changed': GoalChangedPayloadSchema,
  'deliverable.changed': DeliverableChangedPayloadSchema,
  error: ErrorPayloadSchema,
};

/** What a page sends: each frame type with its payload. */
export const ClientEventSchemas = {
  'screen.control': ScreenControlPayloadSchema,
  'screen.subscribe': ScreenSubscribePayloadSchema,
  'screen.unsubscribe': ScreenUnsubscribePayloadSchema,
  'approval.respond': ApprovalRespondPayloadSchema,
  'bot.cancel': BotCancelPayloadSchema,
};

/**
 * Both types follow from the keys of the maps, so a new entry there is enough to add a frame type.
 */
export type ServerEventType = keyof typeof ServerEventSchemas;
export type ClientEventType = keyof typeof ClientEventSchemas;

/**
 * `Object.keys` is typed as plain strings, hence the cast. The order is that of the entries in the
 * map.
 */
export const SERVER_EVENT_TYPES = Object.keys(ServerEventSchemas) as ServerEventType[];
export const CLIENT_EVENT_TYPES = Object.keys(ClientEventSchemas) as ClientEventType[];

/** One member for each frame type. The type picks the member, so only one payload is tried. */
function frameUnion<Payloads extends Record<string, z.ZodType>>(payloads: Payloads) {
  // Describes for the compiler what the code below builds at run time. The cast at the end hides
  // any difference, so a change to the envelope has to be made here as well.
  type Frame<Type extends keyof Payloads & string> = z.ZodObject<{
    id: z.ZodUUID;
    type: z.ZodLiteral<Type>;
    botId: z.ZodOptional<typeof CuidSchema>;
    ts: typeof EpochMsSchema;
    payload: Payloads[Type];
  }>;
  // Indexing the mapped type by its own keys turns it into a union with one frame for each type.
  type AnyFrame = { [Type in keyof Payloads & string]: Frame<Type> }[keyof Payloads & string];

  // The version is left out of the members, so an odd value there is dropped like any unknown
  // field instead of failing the frame. `extend` then replaces the loose `type` and `payload` of
  // the envelope.
  const frames = Object.entries(payloads).map(([type, payload]) =>
    WsFrameSchema.omit({ wireVersion: true }).extend({ type: z.literal(type), payload }),
  );
  // `Object.entries` loses which payload belongs to which type, so the cast restores it. It also
  // promises at least one member, so `payloads` must not be empty.
  return z.discriminatedUnion('type', frames as unknown as [AnyFrame, ...AnyFrame[]]);
}

export const ServerFrameSchema = frameUnion(ServerEventSchemas);
export type ServerFrame = z.infer<typeof ServerFrameSchema>;

/**
 * Kept apart from the server's union, so a type of one direction is refused in the other:
 * `bot.status` does not parse here.
 */
export const ClientFrameSchema = frameUnion(ClientEventSchemas);
export type ClientFrame = z.infer<typeof ClientFrameSchema>;

/**
 * Check `ok` first, then `reason`. A malformed frame comes without a version, since its content
 * cannot be relied on.
 */
export type ServerFrameResult =
  | { ok: true; frame: ServerFrame; wireVersion: number }
  | { ok: false; reason: 'unsupported-version'; wireVersion: number; supported: number }
  | { ok: false; reason: 'malformed' };

/** Reads a decoded message from the orchestrator. Never throws. */
export function parseServerFrame(value: unknown): ServerFrameResult {
  // The version comes first: a newer orchestrator's frame may look malformed to us.
  const wireVersion = wireVersionOf(value);
  // With `WIRE_VERSION` at 2, version 3 is refused, while 0, 1 and 2 are all read with the same
  // schemas.
  if (wireVersion > WIRE_VERSION) {
    return { ok: false, reason: 'unsupported-version', wireVersion, supported: WIRE_VERSION };
  }
  try {
    // `parse` throws on a mismatch, so that and a stack overflow end in the same `catch`.
    // `safeParse` returns only the mismatch and would let the overflow escape to the caller.
    return { ok: true, frame: ServerFrameSchema.parse(value), wireVersion };
  } catch {
    // Also where JSON is nested so deep that reading it overflows the stack.
    return { ok: false, reason: 'malformed' };
  }
}

/**
 * Gives 0 for a value that is no object, has no version, or has one that is not a whole number
 * from 0 up, such as 1.5 or "2". As 0 never exceeds `WIRE_VERSION`, the schemas then decide on
 * such a value. The test for an object has to come first, because `in` throws on null and on plain
 * text.
 */
function wireVersionOf(value: unknown): number {
  if (typeof value !== 'object' || value === null || !('wireVersion' in value)) return 0;
  const { wireVersion } = value;
  return typeof wireVersion === 'number' && Number.isInteger(wireVersion) && wireVersion >= 0
    ? wireVersion
    : 0;
}
