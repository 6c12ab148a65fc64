// The records of the crew: people, bots and groups, conversations, computers and
// recordings, skills, plugins and routines.
import { ApprovalModeSchema, AutoReviewRulesSchema } from './agent';
import {
  BotStatusSchema,
  CaptureLayerSchema,
  McpAuthTypeSchema,
  McpStatusSchema,
  McpTransportSchema,
  MessageAuthorSchema,
  RecordingStateSchema,
  RecordingWarningSchema,
  RoutineOriginSchema,
  RunStatusSchema,
  SandboxStateSchema,
  SkillStatusSchema,
  TurnStatusSchema,
} from './enums';
import {
  CronSchema,
  CuidSchema,
  DateTimeSchema,
  HexColorSchema,
  JsonSchema,
  JsonSchemaObjectSchema,
  SlugSchema,
  SnakeCaseSchema,
  TimezoneSchema,
} from './primitives';
import { ModelRefSchema } from './providers';
import { z } from './zod';

export const UserSchema = z.object({
  id: CuidSchema,
  name: z.string().min(1).max(200),
  email: z.email(),
  emailVerified: z.boolean(),
  image: z.string().nullable(),
  createdAt: DateTimeSchema,
  updatedAt: DateTimeSchema,
});
export type User = z.infer<typeof UserSchema>;

/** The mascots as which a bot can be drawn. */
export const AvatarShapeSchema = z.enum([
  'circle',
  'square',
  'polygon',
  'egg',
  'bulb',
  'cloud',
  'shield',
  'splat',
]);
export type AvatarShape = z.infer<typeof AvatarShapeSchema>;

export const BotSchema = z.object({
  /** MAIN is the person's main assistant, which the crew list shows first. */
  kind: z.enum(['STANDARD', 'MAIN']).default('STANDARD'),
  id: CuidSchema,
  userId: CuidSchema,
  name: z.string().min(1).max(64),
  role: z.string().min(1).max(128),
  avatarColor: HexColorSchema,
  /** Null until one is chosen: the shape then follows from the name. */
  avatarShape: AvatarShapeSchema.nullable(),
  /** An uploaded picture, which takes the mascot's place. */
  avatarUrl: z.string().nullable(),
  systemPrompt: z.string(),
  modelId: ModelRefSchema,
  /** Without one, the account's coding model applies, then the bot's own model. */
  codingModelId: CuidSchema.nullable().optional(),
  status: BotStatusSchema,
  sortOrder: z.int(),
  pinned: z.boolean(),
  hiddenFromSidebar: z.boolean(),
  autoReviewRules: AutoReviewRulesSchema,
  approvalMode: ApprovalModeSchema.default('AUTO'),
  /** Null is the speech provider's default voice. */
  voiceId: z.string().min(1).max(64).nullable().default(null),
  /** Bots that name the same computer share its files, browser and logins. */
  sandboxId: CuidSchema.nullable(),
  groupId: CuidSchema.nullable().default(null),
  createdAt: DateTimeSchema,
  updatedAt: DateTimeSchema,
});
export type Bot = z.infer<typeof BotSchema>;

export const BOT_GROUP_NAME_MAX = 64;
export const BOT_GROUP_INSTRUCTIONS_MAX = 8000;

export const BotGroupSchema = z.object({
  id: CuidSchema,
  userId: CuidSchema,
  name: z.string().min(1).max(BOT_GROUP_NAME_MAX),
  /** What every bot in the group reads. */
  instructions: z.string().max(BOT_GROUP_INSTRUCTIONS_MAX),
  sortOrder: z.int(),
  collapsed: z.boolean(),
  createdAt: DateTimeSchema,
  updatedAt: DateTimeSchema,
});
export type BotGroup = z.infer<typeof BotGroupSchema>;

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
  filename: z.string().min(1),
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

export const PortSchema = z.int().min(1).max(65535);

/** A computer on which one bot or several work. */
export const SandboxSchema = z.object({
  /** May read like a bot's id, and is none: start from the bot's `sandboxId`. */
  id: CuidSchema,
  userId: CuidSchema,
  sessionId: z.string().min(1).nullable(),
  containerId: z.string().min(1).nullable(),
  state: SandboxStateSchema,
  widthPx: z.int().positive(),
  heightPx: z.int().positive(),
  vncPort: PortSchema.nullable(),
  cdpPort: PortSchema.nullable(),
  bridgePort: PortSchema.nullable(),
  lastStartedAt: DateTimeSchema.nullable(),
  lastError: z.string().nullable(),
  /** Null means that no activity was noted, not that there was none. */
  lastActiveAt: DateTimeSchema.nullable(),
  /** A time in the past keeps nothing running. */
  keepRunningUntil: DateTimeSchema.nullable(),
});
export type Sandbox = z.infer<typeof SandboxSchema>;

/** The person showing a bot a task on its computer. */
export const RecordingSchema = z.object({
  id: CuidSchema,
  botId: CuidSchema,
  state: RecordingStateSchema,
  /** What the person said it should teach. */
  intent: z.string().nullable(),
  /** False when only the X11 layer could be captured. */
  cdpAvailable: z.boolean(),
  warning: RecordingWarningSchema.nullable(),
  /** Set when the recording FAILED. */
  error: z.string().nullable(),
  startedAt: DateTimeSchema,
  endedAt: DateTimeSchema.nullable(),
});
export type Recording = z.infer<typeof RecordingSchema>;

export const RecordingEventSchema = z.object({
  id: CuidSchema,
  recordingId: CuidSchema,
  /** Since the recording started. */
  tsOffsetMs: z.int().nonnegative(),
  layer: CaptureLayerSchema,
  /** An open set: click, type, navigate, input and others. */
  type: z.string().min(1),
  payload: JsonSchema,
  /** Set on clicks of the X11 layer only. */
  screenshotKey: z.string().min(1).nullable(),
  /** The same event as another layer captured it. */
  correlatedWithId: CuidSchema.nullable(),
});
export type RecordingEvent = z.infer<typeof RecordingEventSchema>;

/** What a skill does, in plain language. */
export const SkillStepsSchema = z.array(z.string().min(1).max(300)).max(30);

export const SkillSchema = z.object({
  id: CuidSchema,
  /** Null makes it every bot's. */
  botId: CuidSchema.nullable(),
  name: SnakeCaseSchema,
  description: z.string(),
  paramsSchema: JsonSchemaObjectSchema,
  steps: SkillStepsSchema,
  /** Written by a model: never trust it. */
  script: z.string(),
  version: z.int().positive(),
  /** A DRAFT cannot run until it is approved. */
  status: SkillStatusSchema,
  sourceRecordingId: CuidSchema.nullable(),
  createdAt: DateTimeSchema,
});
export type Skill = z.infer<typeof SkillSchema>;

export const SkillRunSchema = z.object({
  id: CuidSchema,
  skillId: CuidSchema,
  params: JsonSchema,
  status: RunStatusSchema,
  logs: z.string().nullable(),
  error: z.string().nullable(),
  startedAt: DateTimeSchema.nullable(),
  endedAt: DateTimeSchema.nullable(),
});
export type SkillRun = z.infer<typeof SkillRunSchema>;

/** A plugin server, reached by the orchestrator itself (DIRECT) or through Composio. */
export const McpServerSchema = z
  .object({
    id: CuidSchema,
    userId: CuidSchema,
    name: z.string().min(1),
    /** Prefixes the names of its tools, with two underscores between. */
    slug: SlugSchema,
    category: z.string().nullable(),
    iconUrl: z.string().nullable(),
    /** ALL includes bots that do not exist yet. */
    accessMode: z.enum(['SELECTED', 'ALL']),
    accessRevision: z.int().nonnegative(),
    backend: z.enum(['DIRECT', 'COMPOSIO']),
    transport: McpTransportSchema.nullable(),
    url: z.url().nullable(),
    /** Added by its address, not from the directory. */
    isPrivate: z.boolean(),
    authType: McpAuthTypeSchema,
    status: McpStatusSchema,
    lastError: z.string().nullable(),
    createdAt: DateTimeSchema,
  })
  .refine(
    (server) =>
      server.backend === 'COMPOSIO'
        ? server.url === null &&
          server.transport === null &&
          !server.isPrivate &&
          server.authType === 'OAUTH2'
        : server.url !== null && server.transport !== null,
    { error: 'Plugin backend and transport do not match.' },
  );
export type McpServer = z.infer<typeof McpServerSchema>;

/** What refreshing an access token needs. */
export const McpAuthMetadataSchema = z.object({
  tokenEndpoint: z.url(),
  /** A public client: no secret goes with it. */
  clientId: z.string().min(1),
  resource: z.url(),
});
export type McpAuthMetadata = z.infer<typeof McpAuthMetadataSchema>;

/** The orchestrator's own: no route returns it. */
export const McpCredentialSchema = z.object({
  id: CuidSchema,
  serverId: CuidSchema,
  accessToken: z.string(),
  refreshToken: z.string().nullable(),
  expiresAt: DateTimeSchema.nullable(),
  scopes: z.array(z.string()),
  /** Null for an old credential, which serves until it expires. */
  authMetadata: McpAuthMetadataSchema.nullable(),
  updatedAt: DateTimeSchema,
});
export type McpCredential = z.infer<typeof McpCredentialSchema>;

export const McpToolSchema = z.object({
  id: CuidSchema,
  serverId: CuidSchema,
  name: z.string().min(1),
  description: z.string(),
  inputSchema: JsonSchemaObjectSchema,
  readOnly: z.boolean(),
  refreshedAt: DateTimeSchema,
});
export type McpTool = z.infer<typeof McpToolSchema>;

export const BotMcpServerSchema = z.object({
  botId: CuidSchema,
  serverId: CuidSchema,
  enabled: z.boolean(),
});
export type BotMcpServer = z.infer<typeof BotMcpServerSchema>;

/** A prompt or a skill that a bot runs on a schedule. */
export const RoutineSchema = z
  .object({
    id: CuidSchema,
    botId: CuidSchema,
    name: z.string().min(1),
    cron: CronSchema,
    /** The zone of both `cron` and `endsOn`. */
    timezone: TimezoneSchema,
    /** A day, as in 2026-03-01. */
    endsOn: z
      .string()
      .regex(/^\d{4}-\d{2}-\d{2}$/)
      .nullable(),
    prompt: z.string().nullable(),
    skillId: CuidSchema.nullable(),
    skillParams: JsonSchema.nullable(),
    enabled: z.boolean(),
    lastRunAt: DateTimeSchema.nullable(),
    lastStatus: RunStatusSchema.nullable(),
    origin: RoutineOriginSchema,
    /** The goal that it works toward. */
    goalId: CuidSchema.nullable().default(null),
  })
  .refine((routine) => (routine.prompt === null) !== (routine.skillId === null), {
    error: 'exactly one of prompt or skillId must be set',
  });
export type Routine = z.infer<typeof RoutineSchema>;
