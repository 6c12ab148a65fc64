// Where everything in a bar chart stands, in units of its picture.
import { categoryLabels, type PlacedLabel } from './categoryLabels';
import { shareOfScale, type ChartScale } from './chartScale';
import type { ChartSeries } from './chartSeries';
import { truncateLabel } from './chartText';
import { CHART_WIDTH, LETTER_SIZE, marginFor } from './letters';

const MIN_BAR_LENGTH = 1.5;
const GAP = 2;

export interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface Bar {
  series: number;
  /** Its place among the bars of its category; all of a stack share one. */
  slot: number;
  from: number;
  to: number;
}

interface BarGeometry {
  height: number;
  /** The whole stripe of a category. */
  stripe(category: number): Rect;
  bar(category: number, bar: Bar): Rect;
  gridLine(tick: number): { x1: number; y1: number; x2: number; y2: number };
  tickLabel(tick: number): { x: number; y: number; textAnchor: 'end' | 'middle' };
  /** Of the ticks that are labelled: every one, every second… */
  labelledTicks: number;
  categoryLabels(categories: readonly string[]): (PlacedLabel & { y: number })[];
  tooltip(category: number): { xPct: number; yPct: number };
}

/** How many characters have room beside the bars. */
export const MAX_VALUE_LENGTH = { vertical: 8, horizontal: 10 };

/** What is written around the bars. */
interface BarLabels {
  letterSize: number;
  categories: readonly string[];
  ticks: readonly string[];
  /** At the ends of lying bars. */
  values: readonly string[];
}

const NO_LABELS: BarLabels = { letterSize: LETTER_SIZE, categories: [], ticks: [], values: [] };

/** The bars of a category. One without a value has none, and its place stays free. */
export function barsOf(
  series: readonly ChartSeries[],
  category: number,
  isStacked: boolean,
): Bar[] {
  const ends = { above: 0, below: 0 };
  return series.flatMap(({ y }, index): Bar[] => {
    const value = y[category] ?? null;
    if (value === null) return [];
    if (!isStacked) return [{ series: index, slot: index, from: 0, to: value }];
    const side = value < 0 ? 'below' : 'above';
    const from = ends[side];
    ends[side] += value;
    return [{ series: index, slot: 0, from, to: ends[side] }];
  });
}

/** From one place to another, and still to be seen where the two are the same. */
function lengthwise(from: number, to: number, growsForward: boolean) {
  const length = Math.max(Math.abs(to - from), MIN_BAR_LENGTH);
  return { start: to > from || (to === from && growsForward) ? from : from - length, length };
}

/**
 * Bars side by side in the room of their category. Where it is narrow their gaps go first: bars
 * over those of the neighbours would show heights that none has.
 */
function sideBySide(room: number, wanted: number, slots: number, minThickness: number) {
  const needed = slots * minThickness + GAP * (slots - 1);
  // Categories have to be told apart as well.
  const width = Math.min(Math.max(wanted, Math.min(needed, room * 0.8)), room - 1);
  const spare = (width - slots * minThickness) / Math.max(slots - 1, 1);
  const gap = Math.min(GAP, Math.max(0, spare));
  const thickness = (width - gap * (slots - 1)) / slots;
  return { thickness, startOf: (slot: number) => (room - width) / 2 + slot * (thickness + gap) };
}

export function verticalBars(
  count: number,
  slots: number,
  scale: ChartScale,
  { letterSize, ticks }: BarLabels = NO_LABELS,
): BarGeometry {
  const left = marginFor(ticks, 50, letterSize);
  const top = 12;
  const plotWidth = CHART_WIDTH - left - 12;
  const plotHeight = 196;
  const bottom = top + plotHeight;
  const height = 240;

  const band = plotWidth / Math.max(count, 1);
  const group = sideBySide(band, Math.min(48, Math.max(8, band * 0.68)), slots, 3);
  const yOf = (value: number) => bottom - shareOfScale(scale, value) * plotHeight;
  const middleOf = (category: number) => left + (category + 0.5) * band;

  return {
    height,
    labelledTicks: 1,
    stripe: (category) => ({
      x: left + category * band + 1,
      y: top,
      width: Math.max(2, band - 2),
      height: plotHeight,
    }),
    bar(category, { slot, from, to }) {
      const { start, length } = lengthwise(yOf(from), yOf(to), false);
      const x = left + category * band + group.startOf(slot);
      return { x, y: start, width: group.thickness, height: length };
    },
    gridLine: (tick) => ({ x1: left, y1: yOf(tick), x2: left + plotWidth, y2: yOf(tick) }),
    tickLabel: (tick) => ({ x: left - 8, y: yOf(tick) + 0.35 * letterSize, textAnchor: 'end' }),
    categoryLabels: (categories) =>
      categoryLabels(categories, middleOf, letterSize).map((label) => ({
        ...label,
        y: bottom + 8 + letterSize,
      })),
    tooltip: (category) => ({ xPct: (middleOf(category) / CHART_WIDTH) * 100, yPct: 22 }),
  };
}

export function horizontalBars(
  count: number,
  slots: number,
  scale: ChartScale,
  { letterSize, categories: names, ticks, values }: BarLabels = NO_LABELS,
): BarGeometry {
  const left = marginFor(
    names.map((name) => truncateLabel(name, 16)),
    112,
    1.1 * letterSize,
  );
  const top = 8;
  const plotWidth = CHART_WIDTH - left - marginFor(values, 56, letterSize);
  const tickWidth = marginFor(ticks, 0, letterSize, 4);
  const rowHeight = Math.max(30, Math.min(40, Math.floor(260 / Math.max(count, 1))));
  const plotHeight = Math.max(110, count * rowHeight);
  const height = plotHeight + 34;

  const group = sideBySide(rowHeight, rowHeight - 10, slots, 4);
  const xOf = (value: number) => left + shareOfScale(scale, value) * plotWidth;
  const topOf = (category: number) => top + category * rowHeight;
  const middleOf = (category: number) => topOf(category) + rowHeight / 2;

  return {
    height,
    labelledTicks: Math.max(1, Math.ceil((tickWidth * (ticks.length - 1)) / plotWidth)),
    stripe: (category) => ({ x: 0, y: topOf(category), width: CHART_WIDTH, height: rowHeight }),
    bar(category, { slot, from, to }) {
      const { start, length } = lengthwise(xOf(from), xOf(to), true);
      const y = topOf(category) + group.startOf(slot);
      return { x: start, y, width: length, height: group.thickness };
    },
    gridLine: (tick) => ({ x1: xOf(tick), y1: top, x2: xOf(tick), y2: top + plotHeight }),
    tickLabel: (tick) => ({
      x: xOf(tick),
      y: top + plotHeight + 6 + letterSize,
      textAnchor: 'middle',
    }),
    categoryLabels: (categories) =>
      categories.map((category, index) => ({
        text: truncateLabel(category, 16),
        x: left - 8,
        y: middleOf(index) + 0.35 * letterSize,
        anchor: 'end',
      })),
    tooltip: (category) => ({ xPct: 52, yPct: (middleOf(category) / height) * 100 }),
  };
}
