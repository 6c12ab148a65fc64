// Plugin servers with their credentials and tools.
import {
  type McpAuthType,
  McpAuthTypeSchema,
  McpStatusSchema,
  type McpTransport,
  McpTransportSchema,
} from '../enums';
import { CuidSchema, DateTimeSchema, JsonSchemaObjectSchema, SlugSchema } from '../primitives';
import { z } from '../zod';

/** The orchestrator reaches a plugin server itself (DIRECT) or through Composio. */
export const McpBackendSchema = z.enum(['DIRECT', 'COMPOSIO']);
export type McpBackend = z.infer<typeof McpBackendSchema>;

interface ReachableServer {
  backend: McpBackend;
  transport: McpTransport | null;
  url: string | null;
  isPrivate: boolean;
  authType: McpAuthType;
}

/** Only a server that the orchestrator reaches itself has an address and a transport. */
export function withFittingTransport<Server extends z.ZodType<ReachableServer>>(server: Server) {
  return server.refine(
    ({ backend, transport, url, isPrivate, authType }) =>
      backend === 'COMPOSIO'
        ? url === null && transport === null && !isPrivate && authType === 'OAUTH2'
        : url !== null && transport !== null,
    { error: 'Plugin backend and transport do not match.' },
  );
}

export const McpServerSchema = withFittingTransport(
  z.object({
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
    backend: McpBackendSchema,
    transport: McpTransportSchema.nullable(),
    url: z.url().nullable(),
    /** Added by its address, not from the directory. */
    isPrivate: z.boolean(),
    authType: McpAuthTypeSchema,
    status: McpStatusSchema,
    lastError: z.string().nullable(),
    createdAt: DateTimeSchema,
  }),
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
