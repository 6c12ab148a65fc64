// Local connectors, which lend a folder of a person's computer for coding tasks:
// their records, and the frames of their own socket.
import { CuidSchema, DateTimeSchema } from './primitives';
import { Sha256HexSchema } from './tool-policy';
import { z } from './zod';

/** Follows the path of the orchestrator's address. */
export const CONNECTOR_WS_PATH = '/ws/connectors';
export const CONNECTOR_PROTOCOL_VERSION = 1;
/** Begins every connector token, so that another secret pasted in its place is noticed. */
export const CONNECTOR_TOKEN_PREFIX = 'tovr_con_';

/** A REVOKED connector may not connect again. */
export const LocalConnectorStatusSchema = z.enum(['ONLINE', 'OFFLINE', 'REVOKED']);
export type LocalConnectorStatus = z.infer<typeof LocalConnectorStatusSchema>;

/** Only "full" lets excerpts of the transcript and of the changes leave the computer. */
export const LocalConnectorReportModeSchema = z.enum(['summary', 'full']);
export type LocalConnectorReportMode = z.infer<typeof LocalConnectorReportModeSchema>;

/** The coding agents; "custom" is a command from the connector's own configuration. */
export const LocalConnectorHarnessIdSchema = z.enum([
  'claude-code',
  'codex',
  'opencode',
  'antigravity',
  'custom',
]);
export type LocalConnectorHarnessId = z.infer<typeof LocalConnectorHarnessIdSchema>;

export const CONNECTOR_NAME_MAX_LENGTH = 80;
const ConnectorNameSchema = z.string().min(1).max(CONNECTOR_NAME_MAX_LENGTH);
const WorkspaceNameSchema = z.string().min(1).max(200);
const HostNameSchema = z.string().min(1).max(120);
const HarnessesSchema = z.array(LocalConnectorHarnessIdSchema).max(16);

export const LocalConnectorSchema = z.object({
  id: CuidSchema,
  name: ConnectorNameSchema,
  status: LocalConnectorStatusSchema,
  /** True while it runs a task. */
  busy: z.boolean(),
  /** Enough of the token to recognise it by. */
  tokenPrefix: z.string().min(4).max(24),
  reportMode: LocalConnectorReportModeSchema,
  workspaceName: WorkspaceNameSchema.nullable(),
  hostName: HostNameSchema.nullable(),
  harnesses: HarnessesSchema,
  defaultHarness: LocalConnectorHarnessIdSchema.nullable(),
  lastSeenAt: DateTimeSchema.nullable(),
  createdAt: DateTimeSchema,
  updatedAt: DateTimeSchema,
});
export type LocalConnector = z.infer<typeof LocalConnectorSchema>;

export const CreateConnectorBodySchema = z.object({
  name: z.string().trim().pipe(ConnectorNameSchema),
});
export type CreateConnectorBody = z.infer<typeof CreateConnectorBodySchema>;

export const CreateConnectorResponseSchema = z.object({
  connector: LocalConnectorSchema,
  /** The whole token, shown this once. */
  secret: z.string().min(20).max(200),
});
export type CreateConnectorResponse = z.infer<typeof CreateConnectorResponseSchema>;

export const RotateConnectorResponseSchema = CreateConnectorResponseSchema;
export type RotateConnectorResponse = z.infer<typeof RotateConnectorResponseSchema>;

export const ListConnectorsResponseSchema = z.object({ connectors: z.array(LocalConnectorSchema) });
export type ListConnectorsResponse = z.infer<typeof ListConnectorsResponseSchema>;

/** Tells the page that a connector changed; what it leaves out may have changed too. */
export const ConnectorStatusPayloadSchema = z.object({
  connectorId: CuidSchema,
  status: LocalConnectorStatusSchema,
  busy: z.boolean(),
  workspaceName: WorkspaceNameSchema.nullable().optional(),
  harnesses: HarnessesSchema.optional(),
  reportMode: LocalConnectorReportModeSchema.optional(),
});
export type ConnectorStatusPayload = z.infer<typeof ConnectorStatusPayloadSchema>;

/** Names one dispatched task in all its frames. */
const SessionIdSchema = z.string().min(1).max(128);
const AcpSessionIdSchema = z.string().min(1).max(128);
const AgentNameSchema = z.string().min(1).max(120);
const CountSchema = z.int().nonnegative();
const TaskOutcomeSchema = z.enum(['completed', 'incomplete', 'cancelled', 'failed', 'interrupted']);

/** The first frame on every connection. */
export const ConnectorHelloFrameSchema = z.object({
  type: z.literal('connector.hello'),
  protocolVersion: z.int().positive(),
  cliVersion: z.string().min(1).max(64),
  workspaceName: WorkspaceNameSchema,
  hostName: HostNameSchema,
  harnesses: HarnessesSchema,
  defaultHarness: LocalConnectorHarnessIdSchema.nullable(),
  reportMode: LocalConnectorReportModeSchema,
  /** The task that still runs after a short loss of the connection. */
  activeSessionId: SessionIdSchema.optional(),
});
export type ConnectorHelloFrame = z.infer<typeof ConnectorHelloFrameSchema>;

export const ConnectorTaskProgressFrameSchema = z.object({
  type: z.literal('task.progress'),
  sessionId: SessionIdSchema,
  kind: z.enum(['started', 'step', 'waiting_local_permission', 'resumed', 'finished']),
  acpSessionId: AcpSessionIdSchema.optional(),
  harness: z.string().min(1).max(64).optional(),
  agentName: AgentNameSchema.optional(),
  /** The step's number; the number of steps once finished. */
  step: CountSchema.optional(),
  toolKind: z.string().min(1).max(64).optional(),
  toolName: z.string().min(1).max(64).optional(),
  title: z.string().max(200).optional(),
  target: z.string().max(200).optional(),
  /** Relative to the task's folder. */
  file: z.string().max(512).optional(),
  /** The call that waits for a permission or got its answer. */
  toolCallId: z.string().max(128).optional(),
  permissionOutcome: z.enum(['selected', 'cancelled']).optional(),
  filesChangedCount: CountSchema.optional(),
  status: TaskOutcomeSchema.optional(),
  durationMs: CountSchema.optional(),
});
export type ConnectorTaskProgressFrame = z.infer<typeof ConnectorTaskProgressFrameSchema>;

export const ConnectorCommandRecordSchema = z.object({
  command: z.string().min(1).max(200),
  status: z.enum(['completed', 'failed', 'unknown']),
});
export type ConnectorCommandRecord = z.infer<typeof ConnectorCommandRecordSchema>;

export const ConnectorTaskResultFrameSchema = z.object({
  type: z.literal('task.result'),
  sessionId: SessionIdSchema,
  status: TaskOutcomeSchema,
  /** Null when the task never reached the coding agent. */
  acpSessionId: AcpSessionIdSchema.nullable(),
  agentName: AgentNameSchema.optional(),
  reportMode: LocalConnectorReportModeSchema,
  summary: z.string().max(20_000),
  /** Relative to the task's folder. */
  filesChanged: z.array(z.string().min(1).max(512)).max(500),
  commandsRun: z.array(ConnectorCommandRecordSchema).max(200),
  steps: CountSchema,
  durationMs: CountSchema,
  gitBranch: z.string().min(1).max(256).optional(),
  headSha: z.string().min(7).max(64).optional(),
  transcriptExcerpt: z.string().max(20_000).optional(),
  diffExcerpt: z.string().max(10_000).optional(),
  error: z.object({ code: z.string().min(1).max(64), message: z.string().max(2000) }).optional(),
});
export type ConnectorTaskResultFrame = z.infer<typeof ConnectorTaskResultFrameSchema>;

/** What a connector sends. */
export const ConnectorClientFrameSchema = z.discriminatedUnion('type', [
  ConnectorHelloFrameSchema,
  ConnectorTaskProgressFrameSchema,
  ConnectorTaskResultFrameSchema,
]);
export type ConnectorClientFrame = z.infer<typeof ConnectorClientFrameSchema>;

export const ConnectorWelcomeFrameSchema = z.object({
  type: z.literal('connector.welcome'),
  /** Enters the digest of every task. */
  connectorId: CuidSchema,
  name: ConnectorNameSchema,
  heartbeatMs: z.int().positive(),
  /** Whether the task that the hello named goes on. */
  resumeAccepted: z.boolean().optional(),
});
export type ConnectorWelcomeFrame = z.infer<typeof ConnectorWelcomeFrameSchema>;

export const ConnectorErrorFrameSchema = z.object({
  type: z.literal('connector.error'),
  code: z.enum(['CLI_OUTDATED', 'UNAUTHORIZED', 'INVALID_FRAME', 'CONNECTOR_BUSY']),
  message: z.string().max(500),
});
export type ConnectorErrorFrame = z.infer<typeof ConnectorErrorFrameSchema>;

export const ConnectorTaskDispatchFrameSchema = z.object({
  type: z.literal('task.dispatch'),
  sessionId: SessionIdSchema,
  /** The connector runs only a task whose own digest is the same. */
  payloadHash: Sha256HexSchema,
  botId: CuidSchema,
  /** Shown when the person is asked to confirm. */
  botName: z.string().min(1).max(80),
  /** Relative to the paired folder; "." is that folder itself. */
  relativeCwd: z.string().min(1).max(512),
  harness: LocalConnectorHarnessIdSchema,
  prompt: z.string().min(1).max(16_000),
  /** What the coding agent runs to check its changes before it finishes. */
  verifyCommand: z.string().min(1).max(512).optional(),
  maxDurationMs: z.int().positive(),
});
export type ConnectorTaskDispatchFrame = z.infer<typeof ConnectorTaskDispatchFrameSchema>;

export const ConnectorTaskCancelFrameSchema = z.object({
  type: z.literal('task.cancel'),
  sessionId: SessionIdSchema,
  reason: z.string().max(200).optional(),
});
export type ConnectorTaskCancelFrame = z.infer<typeof ConnectorTaskCancelFrameSchema>;

/** What the orchestrator sends to a connector. */
export const ConnectorServerFrameSchema = z.discriminatedUnion('type', [
  ConnectorWelcomeFrameSchema,
  ConnectorErrorFrameSchema,
  ConnectorTaskDispatchFrameSchema,
  ConnectorTaskCancelFrameSchema,
]);
export type ConnectorServerFrame = z.infer<typeof ConnectorServerFrameSchema>;
