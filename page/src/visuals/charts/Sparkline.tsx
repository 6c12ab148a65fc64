/*
 * Draws a row of numbers as a small smooth line over a fading fill, scaled to its own lowest and
 * highest value and hidden from screen readers.
 */
import { useId } from 'react';
import { joinClasses } from '../../kit/classNames';
import { areaPath, monotonePath } from './chartPaths';
import { FadingFill } from './FadingFill';

const WIDTH = 120;
const HEIGHT = 32;
const MARGIN = 4;

interface SparklineProps {
  values: readonly number[];
  color?: string;
  className?: string;
}

/** Which way a figure went, without any numbers. */
export function Sparkline({ values, color = 'var(--chart-1)', className }: SparklineProps) {
  // Ids hold for the whole document, so each sparkline needs its own. The hook has to run before
  // the early return.
  const fillId = `tovrane-spark-${useId()}`;
  // A single value would divide 0 by 0 below.
  if (values.length < 2) return null;

  const lowest = Math.min(...values);
  // Equal values have a range of 0; with 1 instead they lie level at the bottom, y = 28.
  const range = Math.max(...values) - lowest || 1;
  // The values 2, 4, 6 land at (0, 28), (60, 16) and (120, 4).
  const points = values.map((value, index) => ({
    x: (index / (values.length - 1)) * WIDTH,
    y: MARGIN + (HEIGHT - 2 * MARGIN) * (1 - (value - lowest) / range),
  }));

  return (
    <svg
      aria-hidden
      viewBox={`0 0 ${WIDTH} ${HEIGHT}`}
      preserveAspectRatio="none"
      className={joinClasses('block h-8 w-full', className)}
    >
      <FadingFill id={fillId} color={color} opacity={0.22} />
      <path d={areaPath([points], HEIGHT)} fill={`url(#${fillId})`} />
      <path
        d={monotonePath([points])}
        fill="none"
        stroke={color}
        strokeWidth={1.75}
        strokeLinecap="round"
        strokeLinejoin="round"
        // The picture is stretched; its line must not be.
        vectorEffect="non-scaling-stroke"
      />
    </svg>
  );
}
