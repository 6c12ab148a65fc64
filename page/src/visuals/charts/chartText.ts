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
const MAGNITUDES = [
  { from: 1e9, unit: 1e9, letter: 'B' },
  { from: 1e6, unit: 1e6, letter: 'M' },
  { from: 1e4, unit: 1e3, letter: 'k' },
];

export function formatChartNumber(value: number, isCompact = false): string {
  if (!Number.isFinite(value)) return '0';
  const magnitude = isCompact && MAGNITUDES.find(({ from }) => Math.abs(value) >= from);
  return magnitude
    ? `${SHORT_FIGURE.format(value / magnitude.unit)}${magnitude.letter}`
    : FIGURE.format(value);
}

export function formatValueWithUnit(
  value: number | null | undefined,
  unit: string | undefined,
  isCompact = false,
): string {
  if (value === null || value === undefined || !Number.isFinite(value)) return '—';
  const figure = formatChartNumber(value, isCompact);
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
  ticks.every((tick) => formatValueWithUnit(tick, unit, true).length <= maxLength)
    ? unit
    : undefined;

export const truncateLabel = (text: string, maxLength: number): string =>
  text.length <= maxLength ? text : `${text.slice(0, Math.max(maxLength - 1, 1))}…`;

const COLOURS = 6;

/** The colour of the series or slice at this place. */
export const chartColor = (index: number): string => `var(--chart-${(index % COLOURS) + 1})`;
