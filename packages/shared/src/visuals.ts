// Structured results in a conversation, which a bot shows by calling `present_visual`.
import {
  VisualCalloutBlockSchema,
  VisualChecksBlockSchema,
  VisualComparisonBlockSchema,
  VisualDiffBlockSchema,
  VisualMetricsBlockSchema,
  VisualTimelineBlockSchema,
} from './visuals/blocks';
import {
  VisualChartBlockInputSchema,
  VisualChartBlockResolvedSchema,
  VisualTableBlockInputSchema,
  VisualTableBlockResolvedSchema,
} from './visuals/data-blocks';
import { VisualHandoffBlockSchema } from './visuals/handoff';
import { z } from './zod';

export * from './visuals/blocks';
export * from './visuals/data-blocks';
export * from './visuals/handoff';

/** Also bounds the files read for them and the notes on those. */
export const VISUAL_MAX_BLOCKS = 6;
export const VISUAL_MAX_NOTE_CHARS = 240;

const writtenBlocks = [
  VisualComparisonBlockSchema,
  VisualTimelineBlockSchema,
  VisualCalloutBlockSchema,
  VisualHandoffBlockSchema,
  VisualChecksBlockSchema,
  VisualDiffBlockSchema,
] as const;

export const VisualBlockInputSchema = z.discriminatedUnion('kind', [
  VisualMetricsBlockSchema,
  VisualChartBlockInputSchema,
  VisualTableBlockInputSchema,
  ...writtenBlocks,
]);

export const VisualBlockResolvedSchema = z.discriminatedUnion('kind', [
  VisualMetricsBlockSchema,
  VisualChartBlockResolvedSchema,
  VisualTableBlockResolvedSchema,
  ...writtenBlocks,
]);
export type VisualBlock = z.infer<typeof VisualBlockResolvedSchema>;

export const VisualSourceResolvedBlockSchema = z.discriminatedUnion('kind', [
  VisualChartBlockResolvedSchema,
  VisualTableBlockResolvedSchema,
]);

const TitleSchema = z.string().min(1).max(160);
const SubtitleSchema = z.string().min(1).max(300);
const SourcesSchema = z.array(z.string().min(1).max(240)).max(VISUAL_MAX_BLOCKS);
const NotesSchema = z.array(z.string().min(1).max(VISUAL_MAX_NOTE_CHARS)).max(VISUAL_MAX_BLOCKS);

export const PresentVisualInputSchema = z.strictObject({
  title: TitleSchema.optional(),
  subtitle: SubtitleSchema.optional(),
  blocks: z.array(VisualBlockInputSchema).min(1).max(VISUAL_MAX_BLOCKS),
});
export type PresentVisualInput = z.input<typeof PresentVisualInputSchema>;

/** What the call answers when a block names a file: the data of each such block. */
export const VisualResolvedOutputSchema = z.strictObject({
  version: z.literal(1),
  /** By the block's position in the input. */
  resolved: z.record(z.string(), VisualSourceResolvedBlockSchema),
  /** The files that were read. */
  sources: SourcesSchema.min(1),
  notes: NotesSchema.optional(),
});
export type VisualResolvedOutput = z.infer<typeof VisualResolvedOutputSchema>;

/** A visual as it is drawn, with all its data. */
export const VisualPayloadSchema = z.strictObject({
  version: z.literal(1),
  title: TitleSchema.optional(),
  subtitle: SubtitleSchema.optional(),
  blocks: z.array(VisualBlockResolvedSchema).min(1).max(VISUAL_MAX_BLOCKS),
  sources: SourcesSchema.optional(),
  notes: NotesSchema.optional(),
});
export type VisualPayload = z.infer<typeof VisualPayloadSchema>;

/**
 * Joins a finished call's input with its output. Null when anything is wrong with either:
 * a visual with a block missing would tell the person something else than the bot meant.
 */
export function resolveVisualPayload(input: unknown, output: unknown): VisualPayload | null {
  const { data: visual } = PresentVisualInputSchema.safeParse(input);
  if (!visual) return null;

  const readsFiles = visual.blocks.some((block) => 'source' in block && block.source);
  const files = readsFiles
    ? VisualResolvedOutputSchema.safeParse(decodeJson(output)).data
    : undefined;

  const blocks = visual.blocks.map((block, position) => {
    if (block.kind !== 'chart' && block.kind !== 'table') return block;
    const { source, ...inline } = block;
    if (!source) return inline;
    const read = files?.resolved[position];
    return read?.kind === block.kind ? read : undefined;
  });
  // Refuses a block that was not found.
  const payload = VisualPayloadSchema.safeParse({
    version: 1,
    title: visual.title,
    subtitle: visual.subtitle,
    blocks,
    sources: files?.sources,
    notes: files?.notes?.length ? files.notes : undefined,
  });
  return payload.data ?? null;
}

function decodeJson(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return value;
  }
}
