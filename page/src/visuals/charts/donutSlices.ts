import { chartColor } from './chartText';

export interface DonutSlice {
  label: string;
  value: number;
}

interface PlacedSlice extends DonutSlice {
  /** In radians, clockwise from the top. */
  start: number;
  end: number;
  /** To one decimal. */
  percent: number;
  color: string;
}

const GAP = 0.024;
const MIN_SWEEP = 0.005;

/** Only what is more than nothing has a slice. */
export function donutSlices(slices: readonly DonutSlice[]): {
  total: number;
  placed: PlacedSlice[];
} {
  const shown = slices.filter(({ value }) => Number.isFinite(value) && value > 0);
  const total = shown.reduce((sum, { value }) => sum + value, 0);
  const gap = shown.length > 1 ? GAP : 0;
  let angle = 0;
  const placed = shown.map((slice, index): PlacedSlice => {
    const start = angle + gap / 2;
    angle += (slice.value / total) * 2 * Math.PI;
    return {
      ...slice,
      start,
      end: Math.max(start + MIN_SWEEP, angle - gap / 2),
      percent: Math.round((slice.value / total) * 1000) / 10,
      color: chartColor(index),
    };
  });
  return { total, placed };
}
