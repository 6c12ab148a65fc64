// The blocks whose content a bot always writes out.
import { z } from '../zod';
import { BlockTitleSchema, VisualCellSchema } from './data-blocks';

/** Also the most that the diff view shows. */
export const VISUAL_MAX_DIFF_CHARS = 12_000;

/**
 * Refuses the empty string but does no trimming, so a lone space passes. It sets no upper length
 * either.
 */
const TextSchema = z.string().min(1);
/**
 * An empty list passes and a seventh point fails. Whether the list may be left out is decided by
 * each field that uses it.
 */
const PointsSchema = z.array(TextSchema).max(6);

export const VisualTrendSchema = z.enum(['up', 'down', 'neutral']);
export type VisualTrend = z.infer<typeof VisualTrendSchema>;

/**
 * The value may be a number, so 0 is accepted while an empty string is not. A sparkline needs at
 * least two numbers and takes no nulls, so a gap in the data has to be left out or filled before
 * it gets here.
 */
export const VisualMetricItemSchema = z.strictObject({
  label: TextSchema,
  value: z.union([TextSchema, z.number()]),
  /** The change, in the bot's words. */
  delta: z.string().optional(),
  trend: VisualTrendSchema.optional(),
  note: z.string().optional(),
  sparkline: z.array(z.number()).min(2).max(24).optional(),
});
export type VisualMetricItem = z.infer<typeof VisualMetricItemSchema>;

export const VisualMetricsBlockSchema = z.strictObject({
  kind: z.literal('metrics'),
  title: z.string().optional(),
  items: z.array(VisualMetricItemSchema).min(1).max(6),
});
export type VisualMetricsBlock = z.infer<typeof VisualMetricsBlockSchema>;

/**
 * Nothing here or in the block limits how many options carry the highlight, so code that reads it
 * must cope with none or several.
 */
export const VisualComparisonOptionSchema = z.strictObject({
  name: TextSchema,
  badge: z.string().optional(),
  /** Marks the option that the bot recommends. */
  highlight: z.boolean().optional(),
  summary: z.string().optional(),
  pros: PointsSchema.optional(),
  cons: PointsSchema.optional(),
});
export type VisualComparisonOption = z.infer<typeof VisualComparisonOptionSchema>;

/**
 * The bounds of 2 to 4 repeat those of the block's options. A criterion can't see the options, so
 * the exact match is left to the block; change both bounds together.
 */
export const VisualComparisonCriterionSchema = z.strictObject({
  label: TextSchema,
  /** One for each option, in their order. */
  values: z.array(VisualCellSchema).min(2).max(4),
});
export type VisualComparisonCriterion = z.infer<typeof VisualComparisonCriterionSchema>;

/**
 * The field rules can't relate two arrays to each other, so the refinement compares them. Criteria
 * may be absent, and the empty default then makes the loop do nothing.
 */
export const VisualComparisonBlockSchema = z
  .strictObject({
    kind: z.literal('comparison'),
    title: z.string().optional(),
    options: z.array(VisualComparisonOptionSchema).min(2).max(4),
    criteria: z.array(VisualComparisonCriterionSchema).max(12).optional(),
  })
  .superRefine(({ options, criteria = [] }, context) => {
    for (const [index, { label, values }] of criteria.entries()) {
      if (values.length === options.length) continue;
      // Adding an issue doesn't throw, so the loop goes on and one parse reports each criterion
      // that is off. With three options and a first criterion "Price" of two values, the path is
      // criteria, 0, values and the message ends "has 2 values; expected 3."
      context.addIssue({
        code: 'custom',
        path: ['criteria', index, 'values'],
        message: `Criterion "${label}" has ${values.length} values; expected ${options.length}.`,
      });
    }
  });
export type VisualComparisonBlock = z.infer<typeof VisualComparisonBlockSchema>;

export const VisualTimelineStatusSchema = z.enum(['done', 'active', 'upcoming', 'blocked']);
export type VisualTimelineStatus = z.infer<typeof VisualTimelineStatusSchema>;

export const VisualTimelineItemSchema = z.strictObject({
  /** A date or a period, in the bot's words. */
  date: TextSchema,
  title: TextSchema,
  detail: z.string().optional(),
  status: VisualTimelineStatusSchema.optional(),
});
export type VisualTimelineItem = z.infer<typeof VisualTimelineItemSchema>;

/**
 * Dates are free text, so nothing here can sort or compare them; the items stay in the order they
 * were written.
 */
export const VisualTimelineBlockSchema = z.strictObject({
  kind: z.literal('timeline'),
  title: z.string().optional(),
  items: z.array(VisualTimelineItemSchema).min(1).max(16),
});
export type VisualTimelineBlock = z.infer<typeof VisualTimelineBlockSchema>;

export const VisualToneSchema = z.enum(['info', 'success', 'warning', 'danger']);
export type VisualTone = z.infer<typeof VisualToneSchema>;

export const VisualCalloutBlockSchema = z.strictObject({
  kind: z.literal('callout'),
  tone: VisualToneSchema,
  title: TextSchema,
  body: TextSchema,
  points: PointsSchema.optional(),
});
export type VisualCalloutBlock = z.infer<typeof VisualCalloutBlockSchema>;

export const VisualCheckStatusSchema = z.enum(['done', 'warning', 'failed', 'pending', 'skipped']);
export type VisualCheckStatus = z.infer<typeof VisualCheckStatusSchema>;

/**
 * The default makes status optional in what is parsed but required in the inferred type, which
 * describes the parsed result.
 */
export const VisualCheckItemSchema = z.strictObject({
  label: z.string().min(1).max(160),
  result: z.string().min(1).max(240).optional(),
  status: VisualCheckStatusSchema.default('done'),
});
export type VisualCheckItem = z.infer<typeof VisualCheckItemSchema>;

export const VisualChecksBlockSchema = z.strictObject({
  kind: z.literal('checks'),
  title: BlockTitleSchema.optional(),
  items: z.array(VisualCheckItemSchema).min(1).max(16),
});
export type VisualChecksBlock = z.infer<typeof VisualChecksBlockSchema>;

/**
 * A diff of exactly 12,000 characters passes and one more is refused, not cut.
 */
export const VisualDiffBlockSchema = z.strictObject({
  kind: z.literal('diff'),
  path: z.string().min(1).max(240),
  language: z.string().min(1).max(40).optional(),
  diff: z.string().min(1).max(VISUAL_MAX_DIFF_CHARS),
});
export type VisualDiffBlock = z.infer<typeof VisualDiffBlockSchema>;
