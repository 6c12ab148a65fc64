// The lines of an area or line chart, in units of its picture.
import { areaPath, bandPath, monotonePath, type Point } from './chartPaths';
import { niceScale, shareOfScale, type ChartScale } from './chartScale';
import type { ChartSeries } from './chartSeries';
import { axisUnit, formatTick } from './chartText';
import { CHART_WIDTH, LETTER_SIZE, marginFor } from './letters';

export const AREA_CHART_HEIGHT = 240;
/**
 * Leaves 32 units below the plot, out of 240, for the labels of the categories.
 */
const PLOT = { top: 14, height: 194 };
const MARGIN = { start: 50, end: 16 };
const MAX_VALUE_LENGTH = 8;

interface Plot {
  left: number;
  top: number;
  width: number;
  height: number;
}

interface ChartLine {
  /** One for each category; null where the line has a gap. */
  points: readonly (Point | null)[];
  line: string;
  /** Absent in a line chart. */
  fill?: string;
  /** Points between two gaps, which no line shows. */
  lonePoints: readonly Point[];
}

interface AreaLines {
  scale: ChartScale;
  plot: Plot;
  /** As the axis can carry it. */
  valueUnit: string | undefined;
  lines: readonly ChartLine[];
}

/**
 * Spreads the categories from edge to edge: three of them in a plot at 50 that is 494 wide stand
 * at 50, 297 and 544. A single one goes to the middle, as it would otherwise divide 0 by 0.
 */
export const categoryX = (category: number, count: number, { left, width }: Plot): number =>
  left + (count === 1 ? 0.5 : category / (count - 1)) * width;

/**
 * Turned round, since y grows downwards: the top of the scale is at 14, its bottom at 208.
 */
export const valueY = (value: number, scale: ChartScale): number =>
  PLOT.top + (1 - shareOfScale(scale, value)) * PLOT.height;

interface AreaOptions {
  isArea: boolean;
  isStacked: boolean;
  unit?: string;
  letterSize?: number;
}

/**
 * The order matters: the values give the scale, its ticks the left margin, and the margin the
 * width by which the points are placed.
 */
export function areaLines(
  series: readonly ChartSeries[],
  count: number,
  { isArea, isStacked, unit, letterSize = LETTER_SIZE }: AreaOptions,
): AreaLines {
  // Sums hold no null, so a stacked line has no gaps, and its first segment is the whole of it.
  const plotted = isStacked ? runningSums(series, count) : series.map(({ y }) => y);
  const values = plotted.flat().filter((value) => value !== null);
  const scale = niceScale(Math.min(...values), Math.max(...values), { anchorZero: isArea });
  const valueUnit = axisUnit(scale.ticks, unit, MAX_VALUE_LENGTH);
  const ticks = scale.ticks.map((tick) => formatTick(tick, valueUnit));
  const left = marginFor(ticks, MARGIN.start, letterSize);
  const plot = { ...PLOT, left, width: CHART_WIDTH - left - MARGIN.end };
  // Zero, or the end of the scale nearest to it. On a scale from -40 to 60 it lies at 14 + 0.6 *
  // 194 = 130.4.
  const baseline = valueY(Math.min(Math.max(0, scale.min), scale.max), scale);

  let below: readonly Point[] | undefined;
  const lines = plotted.map((line): ChartLine => {
    const points = line.map((value, category) =>
      value === null ? null : { x: categoryX(category, count, plot), y: valueY(value, scale) },
    );
    const segments = segmentsOf(points);
    const fill =
      isStacked && below
        ? bandPath(segments[0] ?? [], below)
        : isArea
          ? areaPath(segments, baseline)
          : undefined;
    // Set only after the fill is chosen, or a band would lie between a line and itself. The first
    // line of a stack finds nothing here.
    below = segments[0];
    return {
      points,
      line: monotonePath(segments),
      fill,
      lonePoints: segments.filter((segment) => segment.length === 1).flat(),
    };
  });
  return { scale, plot, valueUnit, lines };
}

/** Each series on top of those before it. */
function runningSums(series: readonly ChartSeries[], count: number): number[][] {
  // One array that grows from series to series, while each map returns a new one. [1, 2, null, 4]
  // and then [1, 1, 1, 1] give [1, 2, 2, 4] and [2, 3, 3, 5].
  const sums = Array.from({ length: count }, () => 0);
  return series.map(({ y }) => sums.map((_, category) => (sums[category]! += y[category] ?? 0)));
}

function segmentsOf(points: readonly (Point | null)[]): Point[][] {
  const segments: Point[][] = [[]];
  for (const point of points) {
    if (point) segments.at(-1)!.push(point);
    else segments.push([]);
  }
  // A gap at either end, or two in a row, leaves empty segments behind.
  return segments.filter((segment) => segment.length > 0);
}
