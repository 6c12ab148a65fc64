// Charts and tables. A bot writes their data into the call, or names a file on its
// computer, which the orchestrator then reads for it.
import { z } from '../zod';

/** Also bounds the rows taken from a file. */
export const VISUAL_MAX_CHART_POINTS = 120;
/**
 * Tighter than the general limit of 120 and dependent on the chart type, so checkChartShape
 * applies it and not the array schema.
 */
export const VISUAL_MAX_HBAR_POINTS = 30;
export const VISUAL_MAX_SERIES = 6;
export const VISUAL_MAX_TABLE_ROWS = 100;
export const VISUAL_MAX_TABLE_COLS = 12;

export const BlockTitleSchema = z.string().min(1).max(120);
export const UnitSchema = z.string().min(1).max(20);
/** A chart's category or a table's column heading. */
export const LabelSchema = z.string().min(1).max(80);

/** Null is an empty cell. */
export const VisualCellSchema = z.union([z.string(), z.number(), z.boolean(), z.null()]);
export type VisualCell = z.infer<typeof VisualCellSchema>;

export const VisualAlignSchema = z.enum(['l', 'c', 'r']);
export type VisualAlign = z.infer<typeof VisualAlignSchema>;

export const VisualChartTypeSchema = z.enum(['bar', 'hbar', 'line', 'area', 'donut']);
export type VisualChartType = z.infer<typeof VisualChartTypeSchema>;

const ColumnNameSchema = z.string().min(1);

/**
 * Charts and tables share this shape, so the column fields are all optional here. The chart's
 * input schema asks for x and y itself.
 */
export const VisualSourceSchema = z.strictObject({
  file: z.string().min(1).max(240),
  /** The column of a chart's categories. */
  x: ColumnNameSchema.optional(),
  /** A chart's series, one for each column. */
  y: z.array(ColumnNameSchema).min(1).max(VISUAL_MAX_SERIES).optional(),
  /** The columns of a table. */
  cols: z.array(ColumnNameSchema).min(1).max(VISUAL_MAX_TABLE_COLS).optional(),
  limit: z.int().min(1).max(VISUAL_MAX_CHART_POINTS).optional(),
});
export type VisualSource = z.infer<typeof VisualSourceSchema>;

/**
 * The bounds hold for one series alone. That it is as long as the categories is checked by
 * checkSeriesLengths, which sees both.
 */
export const VisualChartSeriesSchema = z.strictObject({
  name: z.string().min(1),
  /** A value for each category; null is a missing one. */
  y: z.array(z.number().nullable()).min(1).max(VISUAL_MAX_CHART_POINTS),
});
export type VisualChartSeries = z.infer<typeof VisualChartSeriesSchema>;

/**
 * A plain object of fields and not a schema, so that the input and the resolved chart can both
 * spread it. A field added here appears in both.
 */
const chartDescription = {
  kind: z.literal('chart'),
  chartType: VisualChartTypeSchema,
  title: BlockTitleSchema.optional(),
  unit: UnitSchema.optional(),
  stacked: z.boolean().optional(),
};

/**
 * Both arrays are required here. The input schema makes them optional, since a file may supply
 * them, and the resolved schema takes them as they stand.
 */
const ChartDataSchema = z.strictObject({
  x: z.array(LabelSchema).min(1).max(VISUAL_MAX_CHART_POINTS),
  series: z.array(VisualChartSeriesSchema).min(1).max(VISUAL_MAX_SERIES),
});
type ChartData = z.infer<typeof ChartDataSchema>;

// The messages of these rules go back to the bot, so each says what to write instead.

function checkChartShape(
  { chartType, x, series }: Partial<ChartData> & { chartType: VisualChartType },
  context: z.RefinementCtx,
) {
  // Typing the path by the data's keys lets the compiler catch a misspelt field. It only records
  // the issue, so the checks after it still run.
  const refuse = (path: keyof ChartData, message: string) =>
    context.addIssue({ code: 'custom', path: [path], message });

  // The categories are undefined when they are to come from a file, and the rule is then skipped;
  // it runs again on the resolved chart. With 31 categories an hbar is refused, while a bar
  // passes.
  if (chartType === 'hbar' && x && x.length > VISUAL_MAX_HBAR_POINTS) {
    refuse(
      'x',
      `A horizontal bar chart shows at most ${VISUAL_MAX_HBAR_POINTS} categories; use a vertical bar or line chart, or aggregate first.`,
    );
  }
  // What follows holds for donuts alone and needs the series, which an input with a source may
  // lack.
  if (chartType !== 'donut' || !series) return;
  if (series.length !== 1) {
    refuse('series', 'A donut chart takes exactly one series; use a bar chart to compare several.');
  }
  // Nulls and zeros pass: a series of 4, null and 0 is accepted, and one of 4 and -1 is refused.
  // This is separate from the count above, so a chart can get both messages.
  if (series.some(({ y }) => y.some((value) => value !== null && value < 0))) {
    refuse('series', 'A donut chart cannot show negative values; use a bar chart instead.');
  }
}

/**
 * Takes complete data, so a caller with optional fields must first make sure that both are there.
 */
function checkSeriesLengths({ x, series }: ChartData, context: z.RefinementCtx) {
  for (const [index, { name, y }] of series.entries()) {
    if (y.length === x.length) continue;
    // With four categories and a first series of three values, the path is series, 0, y and the
    // message reads "length (3) must match x length (4)". A missing value therefore has to be
    // written as null to keep its place.
    context.addIssue({
      code: 'custom',
      path: ['series', index, 'y'],
      message: `Series "${name}" length (${y.length}) must match x length (${x.length}).`,
    });
  }
}

/**
 * What a bot may send: inline data or a source. Each field is optional by itself, so the
 * refinement decides which combinations are enough.
 */
export const VisualChartBlockInputSchema = z
  .strictObject({
    ...chartDescription,
    ...ChartDataSchema.partial().shape,
    source: VisualSourceSchema.optional(),
  })
  .superRefine((chart, context) => {
    // Runs before the source is looked at, so it also covers inline data that comes along with a
    // source.
    checkChartShape(chart, context);
    const { chartType, x, series, source } = chart;
    // A source takes precedence: with one present, inline data is neither required nor compared in
    // length.
    if (source) {
      if (!source.x || !source.y) {
        context.addIssue({
          code: 'custom',
          path: ['source'],
          message: 'Chart source requires both x and y column names.',
        });
      } else if (chartType === 'donut' && source.y.length !== 1) {
        // The series aren't known until the file is read, but the number of y columns already
        // tells how many there will be, so a donut with two is refused at this point.
        context.addIssue({
          code: 'custom',
          path: ['source', 'y'],
          message: 'A donut chart takes exactly one y column; use a bar chart to compare several.',
        });
      }
    } else if (x && series) {
      checkSeriesLengths({ x, series }, context);
    } else {
      // Also reached when just one of x and series is given. It has no path because the block as a
      // whole is incomplete, not one field.
      context.addIssue({
        code: 'custom',
        message: 'Chart requires inline x and series, or a source file.',
      });
    }
  });

/**
 * The chart once its data is present. It has no source field and is strict, so an object that
 * still carries one is refused. The shape rules run again because data from a file wasn't there to
 * check before.
 */
export const VisualChartBlockResolvedSchema = z
  .strictObject({ ...chartDescription, ...ChartDataSchema.shape })
  .superRefine((chart, context) => {
    checkChartShape(chart, context);
    checkSeriesLengths(chart, context);
  });
export type VisualChartBlock = z.infer<typeof VisualChartBlockResolvedSchema>;

const tableDescription = {
  kind: z.literal('table'),
  title: BlockTitleSchema.optional(),
  align: z.array(VisualAlignSchema).max(VISUAL_MAX_TABLE_COLS).optional(),
};

/**
 * At least one column is needed, but the rows may be an empty list.
 */
const TableDataSchema = z.strictObject({
  cols: z.array(LabelSchema).min(1).max(VISUAL_MAX_TABLE_COLS),
  rows: z.array(z.array(VisualCellSchema).max(VISUAL_MAX_TABLE_COLS)).max(VISUAL_MAX_TABLE_ROWS),
});

function checkRowLengths(
  { cols, rows }: z.infer<typeof TableDataSchema>,
  context: z.RefinementCtx,
) {
  // The index counts from zero: with three columns, a second row of two cells gives "Row 1 has 2
  // cells; expected 3."
  for (const [index, cells] of rows.entries()) {
    if (cells.length === cols.length) continue;
    context.addIssue({
      code: 'custom',
      path: ['rows', index],
      message: `Row ${index} has ${cells.length} cells; expected ${cols.length}.`,
    });
  }
}

export const VisualTableBlockInputSchema = z
  .strictObject({
    ...tableDescription,
    ...TableDataSchema.partial().shape,
    source: VisualSourceSchema.optional(),
  })
  .superRefine(({ cols, rows, source }, context) => {
    // With a source the cells are still to come, so row lengths are left to the resolved schema.
    if (source) return;
    if (cols && rows) {
      // An empty list is truthy, so columns with no rows come here and pass.
      checkRowLengths({ cols, rows }, context);
    } else {
      context.addIssue({
        code: 'custom',
        message: 'Table requires inline cols and rows, or a source file.',
      });
    }
  });

/**
 * The check can be handed over directly, as both fields are required here and match its
 * parameters.
 */
export const VisualTableBlockResolvedSchema = z
  .strictObject({ ...tableDescription, ...TableDataSchema.shape })
  .superRefine(checkRowLengths);
export type VisualTableBlock = z.infer<typeof VisualTableBlockResolvedSchema>;
