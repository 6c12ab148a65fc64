// What several of the work records are made of.
import { CuidSchema } from '../primitives';
import { z } from '../zod';

export const TITLE_MAX = 200;
export const TitleSchema = z.string().trim().min(1).max(TITLE_MAX);

export const LONG_TEXT_MAX = 20_000;
export const LongTextSchema = z.string().max(LONG_TEXT_MAX);

/** How many are done, of how many. */
export const DoneCountSchema = z.object({
  done: z.int().nonnegative(),
  total: z.int().nonnegative(),
});
export type DoneCount = z.infer<typeof DoneCountSchema>;

export const TitledRefSchema = z.object({ id: CuidSchema, title: z.string() });
export type TitledRef = z.infer<typeof TitledRefSchema>;

/** What the bots spent on a piece of work. */
export const WorkUsageSchema = z.object({
  turns: z.int().nonnegative(),
  inputTokens: z.int().nonnegative(),
  outputTokens: z.int().nonnegative(),
});
export type WorkUsage = z.infer<typeof WorkUsageSchema>;

export const NO_USAGE: WorkUsage = { turns: 0, inputTokens: 0, outputTokens: 0 };
