import { z } from '../zod';

/** A tool that a bot can use, as the composer's palette lists it. */
export const ToolInfoSchema = z.object({
  name: z.string().min(1),
  /** What the person types after a slash. */
  alias: z.string().min(1),
  label: z.string().min(1),
  /** One sentence for a person, without jargon. */
  summary: z.string(),
  description: z.string(),
  /** A sensitive tool asks for approval. */
  reach: z.enum(['contained', 'sensitive']),
  origin: z.enum(['builtin', 'mcp', 'skill']),
});
export type ToolInfo = z.infer<typeof ToolInfoSchema>;

export const ListToolsResponseSchema = z.array(ToolInfoSchema);
