// Plugins: the directory, what is installed, and which bots may use it.
import { McpAuthTypeSchema, McpStatusSchema, McpTransportSchema } from '../enums';
import { McpBackendSchema, withFittingTransport } from '../models/plugins';
import { CuidSchema, SlugSchema } from '../primitives';
import { z } from '../zod';

export const McpDirectoryEntrySchema = z.object({
  name: z.string().min(1),
  /** Installs the entry. */
  slug: SlugSchema,
  category: z.string().nullable(),
  iconUrl: z.string().nullable(),
  authType: McpAuthTypeSchema,
  backend: McpBackendSchema.optional(),
});
export type McpDirectoryEntry = z.infer<typeof McpDirectoryEntrySchema>;

export const ListMcpDirectoryResponseSchema = z.array(McpDirectoryEntrySchema);

/** Strict, so that a list sent with the wrong mode is refused and not dropped. */
export const PluginAccessSchema = z.discriminatedUnion('mode', [
  z.strictObject({ mode: z.literal('SELECTED'), selectedBotIds: z.array(CuidSchema) }),
  /** Every other bot may use the plugin, those made later included. */
  z.strictObject({ mode: z.literal('ALL'), excludedBotIds: z.array(CuidSchema) }),
]);
export type PluginAccess = z.infer<typeof PluginAccessSchema>;

export const McpServerSummarySchema = withFittingTransport(
  z.object({
    id: CuidSchema,
    name: z.string().min(1),
    slug: SlugSchema,
    category: z.string().nullable(),
    iconUrl: z.string().nullable(),
    access: PluginAccessSchema,
    backend: McpBackendSchema,
    transport: McpTransportSchema.nullable(),
    url: z.url().nullable(),
    /** Added by its address, not from the directory. */
    isPrivate: z.boolean(),
    authType: McpAuthTypeSchema,
    status: McpStatusSchema,
    toolCount: z.int().nonnegative(),
    lastError: z.string().nullable(),
  }),
);
export type McpServerSummary = z.infer<typeof McpServerSummarySchema>;

export const ListMcpServersResponseSchema = z.array(McpServerSummarySchema);

/** In this order: a body with a slug is an install from the directory, whatever else it holds. */
export const InstallMcpServerBodySchema = z.union([
  z.object({ slug: SlugSchema }),
  z.object({
    name: z.string().min(1),
    url: z.url(),
    transport: McpTransportSchema,
    /** Without it the server is called without a credential. */
    bearerToken: z.string().min(1).optional(),
  }),
]);
export type InstallMcpServerBody = z.input<typeof InstallMcpServerBodySchema>;

export const SetMcpCredentialBodySchema = z.object({ bearerToken: z.string().min(1) });
export type SetMcpCredentialBody = z.input<typeof SetMcpCredentialBodySchema>;

export const ConnectMcpServerResponseSchema = z.union([
  /** The sign-in page to open in the system browser. */
  z.object({ authorizeUrl: z.url() }),
  z.object({ connected: z.literal(true) }),
]);
export type ConnectMcpServerResponse = z.infer<typeof ConnectMcpServerResponseSchema>;

/** A plugin as one bot sees it. */
export const BotPluginSchema = z.object({
  serverId: CuidSchema,
  slug: SlugSchema,
  name: z.string().min(1),
  enabled: z.boolean(),
  toolCount: z.int().nonnegative(),
});
export type BotPlugin = z.infer<typeof BotPluginSchema>;

export const ListBotPluginsResponseSchema = z.array(BotPluginSchema);

export const SetBotPluginsBodySchema = z.object({
  /** The whole set that the bot may use from now on. */
  serverIds: z.array(CuidSchema),
});
export type SetBotPluginsBody = z.input<typeof SetBotPluginsBodySchema>;
