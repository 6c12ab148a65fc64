/*
 * Describes the health answer: one overall status, separate flags for the database, Redis and
 * Docker, and a list, possibly empty, pairing each bot's computer state with its health.
 */
import { EditionSchema, SandboxStateSchema } from '../enums';
import { CuidSchema } from '../primitives';
import { z } from '../zod';

export const HealthResponseSchema = z.object({
  status: z.enum(['ok', 'degraded', 'down']),
  /** The release that the orchestrator runs, or "dev". */
  version: z.string().min(1),
  edition: EditionSchema,
  db: z.boolean(),
  redis: z.boolean(),
  docker: z.boolean(),
  sandboxes: z.array(
    z.object({ botId: CuidSchema, state: SandboxStateSchema, healthy: z.boolean() }),
  ),
});
export type HealthResponse = z.infer<typeof HealthResponseSchema>;
