// How figures are written in charts, tables and tiles: the same in every language, since
// the texts that bots write around them are in no particular one.
const FIGURE = new Intl.NumberFormat('en-US', {
  maximumFractionDigits: 2,
  signDisplay: 'negative',
});
const SHORT_FIGURE = new Intl.NumberFormat('en-US', {
  maximumFractionDigits: 1,
  useGrouping: false,
});
/** Rounded, the ticks of an axis would repeat or stand beside the wrong lines. */
const TICK_FIGURE = new Intl.NumberFormat('en-US', { maximumFractionDigits: 12 });
const MAGNITUDES = [
  { from: 1e9, unit: 1e9, letter: 'B' },
  { from: 1e6, unit: 1e6, letter: 'M' },
  { from: 1e4, unit: 1e3, letter: 'k' },
];

const compact = (value: number, short: Intl.NumberFormat, whole: Intl.NumberFormat): string => {
  const magnitude = MAGNITUDES.find(({ from }) => Math.abs(value) >= from);
  return magnitude
    ? `${short.format(value / magnitude.unit)}${magnitude.letter}`
    : whole.format(value);
};

export function formatChartNumber(value: number, isCompact = false): string {
  if (!Number.isFinite(value)) return '0';
  return isCompact ? compact(value, SHORT_FIGURE, FIGURE) : FIGURE.format(value);
}

export function formatValueWithUnit(
  value: number | null | undefined,
  unit: string | undefined,
  isCompact = false,
): string {
  if (value === null || value === undefined || !Number.isFinite(value)) return '—';
  return withUnit(formatChartNumber(value, isCompact), unit);
}

/** A tick of an axis. */
export const formatTick = (tick: number, unit: string | undefined): string =>
  withUnit(compact(tick, TICK_FIGURE, TICK_FIGURE), unit);

function withUnit(figure: string, unit: string | undefined): string {
  if (!unit) return figure;
  if (/^[$€£¥]/.test(unit)) return figure.replace(/^-?/, (sign) => `${sign}${unit}`);
  return unit === '%' ? `${figure}%` : `${figure} ${unit}`;
}

/** The unit as the axis can carry it: a long one stands once above the chart instead. */
export const axisUnit = (
  ticks: readonly number[],
  unit: string | undefined,
  maxLength: number,
): string | undefined =>
  ticks.every((tick) => formatTick(tick, unit).length <= maxLength) ? unit : undefined;

export const truncateLabel = (text: string, maxLength: number): string =>
  text.length <= maxLength ? text : `${text.slice(0, Math.max(maxLength - 1, 1))}…`;

const COLOURS = 6;

/** The colour of the series or slice at this place. */
export const chartColor = (index: number): string => `var(--chart-${(index % COLOURS) + 1})`;
