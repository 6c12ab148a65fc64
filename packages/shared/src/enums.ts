// The enumerations that several records share.
import { z } from './zod';

/** What a bot is doing now. */
export const BotStatusSchema = z.enum(['IDLE', 'THINKING', 'ACTING', 'AWAITING_APPROVAL', 'ERROR']);
export type BotStatus = z.infer<typeof BotStatusSchema>;

export const MessageAuthorSchema = z.enum(['USER', 'BOT', 'SYSTEM', 'TOOL']);
export type MessageAuthor = z.infer<typeof MessageAuthorSchema>;

export const TurnStatusSchema = z.enum([
  'running',
  'interrupted',
  'completed',
  'failed',
  'aborted',
]);
export type TurnStatus = z.infer<typeof TurnStatusSchema>;

/** The state of a bot's computer. */
export const SandboxStateSchema = z.enum(['STOPPED', 'STARTING', 'RUNNING', 'UNHEALTHY', 'ERROR']);
export type SandboxState = z.infer<typeof SandboxStateSchema>;

export const RecordingStateSchema = z.enum([
  'RECORDING',
  'COMPILING',
  'READY',
  'FAILED',
  'DISCARDED',
]);
export type RecordingState = z.infer<typeof RecordingStateSchema>;

/** Why a recording ended before it was asked to. */
export const RecordingWarningSchema = z.enum(['EVENT_LIMIT', 'TIME_LIMIT']);
export type RecordingWarning = z.infer<typeof RecordingWarningSchema>;

export const CaptureLayerSchema = z.enum(['X11', 'CDP', 'ATSPI']);
export type CaptureLayer = z.infer<typeof CaptureLayerSchema>;

export const SkillStatusSchema = z.enum(['DRAFT', 'APPROVED', 'ARCHIVED']);
export type SkillStatus = z.infer<typeof SkillStatusSchema>;

/** One run of a skill or of a routine. */
export const RunStatusSchema = z.enum(['PENDING', 'RUNNING', 'SUCCEEDED', 'FAILED', 'CANCELLED']);
export type RunStatus = z.infer<typeof RunStatusSchema>;

export const RoutineOriginSchema = z.enum(['OPERATOR', 'BOT']);
export type RoutineOrigin = z.infer<typeof RoutineOriginSchema>;

export const McpTransportSchema = z.enum(['HTTP', 'SSE']);
export type McpTransport = z.infer<typeof McpTransportSchema>;

export const McpAuthTypeSchema = z.enum(['NONE', 'OAUTH2', 'HEADER']);
export type McpAuthType = z.infer<typeof McpAuthTypeSchema>;

export const McpStatusSchema = z.enum([
  'DISCONNECTED',
  'CONNECTING',
  'CONNECTED',
  'NEEDS_REAUTH',
  'ERROR',
]);
export type McpStatus = z.infer<typeof McpStatusSchema>;

/** "cloud" has its orchestrator's address fixed in the build; in "selfhosted" the person gives it. */
export const EDITIONS = ['cloud', 'selfhosted'] as const;
export const EditionSchema = z.enum(EDITIONS);
export type Edition = z.infer<typeof EditionSchema>;
