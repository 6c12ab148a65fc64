/*
 * Shows shares of a whole as a ring, with a list of the same slices beside it, or below it where
 * the container is narrow. Both are mapped from one placed array, so a single hovered index lights
 * up a slice and its row together, whichever of them the pointer is on. That index also picks the
 * tooltip and puts the slice's percentage and label in the hole instead of the total. The picture
 * and the list share one leave handler.
 */
import { useMemo } from 'react';
import { ChartTooltip } from '../../kit/ChartTooltip';
import { Figure } from '../../kit/Figure';
import { donutSlicePath } from './chartPaths';
import { ChartPicture } from './ChartPicture';
import { formatValueWithUnit, truncateLabel } from './chartText';
import { donutSlices, type DonutSlice } from './donutSlices';
import { textWidth } from './letters';
import { useHovered } from './useHovered';

/**
 * Matches w-46, which is 184 pixels at a root size of 16, so a unit of the picture is about a
 * pixel there.
 */
const SIZE = 184;
const MIDDLE = SIZE / 2;
const OUTER = 82;
/**
 * Leaves a ring 28 thick around a hole 108 across. Text 100 wide still fits some 20 units above or
 * below the middle.
 */
const INNER = 54;
/** Where the total stands, a little above its middle. */
const HOLE_WIDTH = 100;

interface DonutChartProps {
  slices: readonly DonutSlice[];
  unit?: string;
  /** Stands under the total. */
  totalLabel: string;
  ariaLabel: string;
  /**
   * Goes to the picture, not to the container around picture and list.
   */
  className?: string;
}

export function DonutChart({ slices, unit, totalLabel, ariaLabel, className }: DonutChartProps) {
  const { hovered, look, watch, leave } = useHovered();
  // Keyed by the identity of the array, so hovering does not place the slices again unless the
  // parent hands over a new one. Slices of zero get no place, so a hovered index counts in placed,
  // not in slices.
  const { total, placed } = useMemo(() => donutSlices(slices), [slices]);
  const wholeTotal = formatValueWithUnit(total, unit, true);
  // Before a unit that is a word there is room to break.
  const isBroken =
    hovered === null && wholeTotal.endsWith(` ${unit}`) && textWidth(wholeTotal, 16) > HOLE_WIDTH;
  // Compared with null because 0 is the first slice. An index past the end gives undefined, and
  // the total is written again.
  const shown = hovered === null ? undefined : placed[hovered];

  // A broken total takes three lines, at 82, 96 and 110; otherwise two stand at 88 and 106.
  return (
    <div className="tovrane-donut @container">
      <div className="flex flex-col items-center gap-4 @md:flex-row @md:gap-6">
        <ChartPicture
          slot="donut-chart"
          width={SIZE}
          height={SIZE}
          ariaLabel={ariaLabel}
          className={`w-46 shrink-0 ${className ?? ''}`}
          onPointerLeave={leave}
          tooltip={
            shown && (
              <ChartTooltip.Overlay
                xPct={50}
                yPct={18}
                entries={[
                  {
                    label: shown.label,
                    value: `${formatValueWithUnit(shown.value, unit)} (${shown.percent}%)`,
                    color: shown.color,
                  },
                ]}
              />
            )
          }
        >
          {placed.map(({ start, end, label, value, percent, color }, index) => (
            <path
              // Slices may share a label, and none of them moves.
              key={index}
              {...watch(index, `${label}: ${formatValueWithUnit(value, unit)} (${percent}%)`)}
              d={donutSlicePath(MIDDLE, MIDDLE, OUTER, INNER, start, end)}
              fill={color}
              opacity={hovered === null || hovered === index ? 0.94 : 0.45}
            />
          ))}
          <text
            x={MIDDLE}
            y={isBroken ? 82 : 88}
            textAnchor="middle"
            className="tovrane-chart-total"
          >
            {shown ? `${shown.percent}%` : formatValueWithUnit(total, isBroken ? '' : unit, true)}
          </text>
          {isBroken && (
            <text x={MIDDLE} y={96} textAnchor="middle" className="tovrane-chart-value">
              {truncateLabel(unit!, 16)}
            </text>
          )}
          <text x={MIDDLE} y={isBroken ? 110 : 106} textAnchor="middle">
            {shown ? truncateLabel(shown.label, 14) : totalLabel}
          </text>
        </ChartPicture>

        <ul className="flex w-full min-w-0 flex-1 flex-col text-sm" onPointerLeave={leave}>
          {placed.map(({ label, value, percent, color }, index) => (
            <li
              key={index}
              className="flex items-center gap-2 rounded-lg px-2 py-1 data-hovered:bg-surface-secondary"
              data-hovered={hovered === index || undefined}
              onPointerEnter={() => look(index)}
            >
              <span
                aria-hidden
                className="size-2 shrink-0 rounded-full"
                style={{ background: color }}
              />
              <span dir="auto" className="min-w-0 flex-1 truncate" title={label}>
                {label}
              </span>
              <Figure>{formatValueWithUnit(value, unit)}</Figure>
              <span className="w-12 shrink-0 text-end text-muted">
                <Figure>{percent}%</Figure>
              </span>
            </li>
          ))}
        </ul>
      </div>
    </div>
  );
}
