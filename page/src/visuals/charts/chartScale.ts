export interface ChartScale {
  min: number;
  max: number;
  /** From `min` upward. */
  ticks: readonly number[];
}

const MAX_INTERVALS = 12;

/** The distance between two ticks: 1, 2, 2.5 or 5 times a power of ten. */
function niceStep(range: number, tickCount: number): number {
  const raw = range / Math.max(tickCount - 1, 1);
  if (!(raw > 0) || !Number.isFinite(raw)) return 1;
  const power = 10 ** Math.floor(Math.log10(raw));
  const factor = [1, 2, 2.5, 5].find((nice) => raw / power <= nice) ?? 10;
  return factor * power;
}

interface ScaleOptions {
  tickCount?: number;
  /** Whether the axis must hold 0, as it must wherever a length stands for a value. */
  anchorZero?: boolean;
}

export function niceScale(
  smallest: number,
  largest: number,
  { tickCount = 5, anchorZero = true }: ScaleOptions = {},
): ChartScale {
  let low = Number.isFinite(smallest) ? smallest : 0;
  let high = Number.isFinite(largest) ? largest : 1;
  if (anchorZero) {
    low = Math.min(low, 0);
    high = Math.max(high, 0);
  }
  if (low === high) {
    const room = Math.abs(low) * 0.2;
    [low, high] = low === 0 ? [0, 1] : [low - room, high + room];
  }

  const step = niceStep(high - low, tickCount);
  const min = step * Math.floor(low / step);
  const max = step * Math.ceil(high / step);
  const intervals = Math.min(Math.round((max - min) / step), MAX_INTERVALS);
  const ticks = Array.from({ length: intervals + 1 }, (_, at) => {
    const tick = min + at * step;
    // Sums of fractions are never quite round: 0.30000000000000004 stands for 0.3.
    return Math.abs(tick) < step * 1e-9 ? 0 : Number(tick.toPrecision(12));
  });
  return { min, max, ticks };
}

/** Where a value stands on the scale, from 0 at its lowest to 1 at its highest. */
export const shareOfScale = ({ min, max }: ChartScale, value: number): number =>
  (value - min) / (max - min || 1);
