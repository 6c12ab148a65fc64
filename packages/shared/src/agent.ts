// How a bot's actions are approved, what a model can do and how it fails.
import { z } from './zod';

export const AutoReviewDecisionSchema = z.enum(['allow', 'ask', 'deny']);
export type AutoReviewDecision = z.infer<typeof AutoReviewDecisionSchema>;

export const AutoReviewRuleSchema = z.object({
  toolPattern: z.string().min(1).max(128),
  /** Narrows the rule by the call's arguments. */
  argMatch: z.string().min(1).max(512).optional(),
  decision: AutoReviewDecisionSchema,
});
export type AutoReviewRule = z.infer<typeof AutoReviewRuleSchema>;

/** The first rule that matches a call decides it; without any, every call is asked. */
export const AutoReviewRulesSchema = z.array(AutoReviewRuleSchema);
export type AutoReviewRules = z.infer<typeof AutoReviewRulesSchema>;

/**
 * ASK asks before every action that changes something, AUTO only before those that
 * reach outside the bot's own computer, FULL never; rules that deny hold in all three.
 */
export const ApprovalModeSchema = z.enum(['ASK', 'AUTO', 'FULL']);
export type ApprovalMode = z.infer<typeof ApprovalModeSchema>;

/** The vendors that a model failure may name. */
export const ModelProviderSchema = z.enum(['openrouter', 'openai', 'anthropic']);
export type ModelProvider = z.infer<typeof ModelProviderSchema>;

export const ModelCapabilitiesSchema = z.object({
  /** Without it the model answers with text only. */
  tools: z.boolean(),
  /** Whether the model accepts images. */
  vision: z.boolean(),
  /** Whether the model exposes a thinking budget. */
  reasoning: z.boolean(),
});
export type ModelCapabilities = z.infer<typeof ModelCapabilitiesSchema>;

export const ModelErrorCodeSchema = z.enum([
  'RATE_LIMITED',
  'CONTEXT_OVERFLOW',
  'CONTENT_REFUSED',
  'AUTH_FAILED',
  'PROVIDER_UNAVAILABLE',
  'TIMEOUT',
  'QUOTA_EXCEEDED',
  'INVALID_REQUEST',
  'UNKNOWN',
]);
export type ModelErrorCode = z.infer<typeof ModelErrorCodeSchema>;

/** What the provider itself said about a failure, fit to show. */
export const ProviderExplanationSchema = z.object({
  /** The name that the person gave the connection. */
  source: z.string().min(1).max(80),
  text: z.string().min(1).max(400),
});
export type ProviderExplanation = z.infer<typeof ProviderExplanationSchema>;

export const NormalizedModelErrorSchema = z.object({
  code: ModelErrorCodeSchema,
  /** Written for the person; names no provider. */
  message: z.string().min(1),
  provider: ModelProviderSchema.optional(),
  modelId: z.string().min(1).optional(),
  retryable: z.boolean(),
  retryAfterMs: z.int().nonnegative().optional(),
  explanation: ProviderExplanationSchema.optional(),
  /** The provider's raw answer, for logs only: never shown, never parsed. */
  detail: z.string().optional(),
});
export type NormalizedModelError = z.infer<typeof NormalizedModelErrorSchema>;

/** The native tool through which a bot calls a tool of a plugin. */
export const PLUGIN_BRIDGE_TOOL_NAME = 'use_plugin_tool';

export const PluginBridgeCallSchema = z.object({
  /** The plugin's slug, two underscores and the tool's own name. */
  tool: z.string().min(1),
  arguments: z.record(z.string(), z.unknown()).optional(),
});
export type PluginBridgeCall = z.infer<typeof PluginBridgeCallSchema>;
