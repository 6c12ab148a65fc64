// Plugin servers with their credentials and tools.
import { McpAuthTypeSchema, McpStatusSchema, McpTransportSchema } from '../enums';
import { CuidSchema, DateTimeSchema, JsonSchemaObjectSchema, SlugSchema } from '../primitives';
import { z } from '../zod';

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
