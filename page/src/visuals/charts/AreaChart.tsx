/*
 * Draws series over categories as lines, or as areas with a fading fill, and shows the figures of
 * the category under the pointer. The size of the letters is fed into areaLines, which returns the
 * scale, the plot's box and the finished paths. Everything else is placed from that one result, so
 * grid, labels and marks line up. Pointer events on invisible stripes, one for each category, set
 * the hovered one, which in turn brings up the tooltip, a dashed line and the dots.
 */
import { useId, useMemo } from 'react';
import { ChartTooltip } from '../../kit/ChartTooltip';
import { AREA_CHART_HEIGHT, areaLines, categoryX, valueY } from './areaLines';
import { categoryLabels } from './categoryLabels';
import { ChartPicture } from './ChartPicture';
import { categoryFigures, categoryName, type SeriesChartProps } from './chartSeries';
import { chartColor, formatTick } from './chartText';
import { FadingFill } from './FadingFill';
import { CHART_WIDTH, useLetterSize } from './letters';
import { useHovered } from './useHovered';

interface AreaChartProps extends SeriesChartProps {
  variant: 'area' | 'line';
}

export function AreaChart({
  variant,
  categories,
  series,
  stacked = false,
  unit,
  ariaLabel,
  className,
}: AreaChartProps) {
  const id = useId();
  const { hovered, watch, leave } = useHovered();
  const count = categories.length;
  const { picture, letterSize } = useLetterSize();
  // The geometry doesn't depend on what is hovered, so moving the pointer doesn't work it out
  // again.
  const { scale, plot, valueUnit, lines } = useMemo(() => {
    const isArea = variant === 'area';
    // Lines are never stacked, even when asked to be, and a single series has nothing to stand on.
    const isStacked = isArea && stacked && series.length > 1;
    return areaLines(series, count, { isArea, isStacked, unit, letterSize });
  }, [variant, series, count, stacked, unit, letterSize]);

  const xOf = (category: number) => categoryX(category, count, plot);
  // References by url(#…) are looked up in the whole page, so the id from useId keeps two charts
  // from using each other's fills. The gradient and the path must both take their name from here.
  const fillId = (index: number) => `tovrane-area-${id}-${index}`;
  // The distance between two neighbours: 5 categories on a width of 400 have 4 gaps of 100. A lone
  // category gets the whole width, which also avoids dividing by zero.
  const step = count === 1 ? plot.width : plot.width / (count - 1);
  const bottom = plot.top + plot.height;

  // What comes later lies on top: the fills, then the lines, then the stripes that catch the
  // pointer. The stripes are transparent rather than unfilled, since an SVG shape without a fill
  // lets the pointer through. The unit stands above the plot only if the ticks are written with a
  // different one.
  return (
    <ChartPicture
      ref={picture}
      letterSize={letterSize}
      slot={`${variant}-chart`}
      width={CHART_WIDTH}
      height={AREA_CHART_HEIGHT}
      ariaLabel={ariaLabel}
      className={className}
      onPointerLeave={leave}
      tooltip={
        hovered !== null && (
          <ChartTooltip.Overlay
            xPct={(xOf(hovered) / CHART_WIDTH) * 100}
            yPct={20}
            header={categories[hovered]}
            indicator="line"
            entries={categoryFigures(series, hovered, unit)}
          />
        )
      }
    >
      {valueUnit !== unit && <text y={2}>{unit}</text>}
      {scale.ticks.map((tick) => {
        // The label sits a little below this height, as text is placed by its baseline: with
        // letters of size 10 it moves down by 3.5.
        const y = valueY(tick, scale);
        return (
          <g key={tick}>
            <line
              x1={plot.left}
              x2={plot.left + plot.width}
              y1={y}
              y2={y}
              stroke="var(--muted)"
              strokeOpacity={0.15}
            />
            <text x={plot.left - 8} y={y + 0.35 * letterSize} textAnchor="end">
              {formatTick(tick, valueUnit)}
            </text>
          </g>
        );
      })}
      {categoryLabels(categories, xOf, letterSize).map(({ text, x, anchor }) => (
        <text key={x} x={x} y={bottom + 8 + letterSize} textAnchor={anchor}>
          {text}
        </text>
      ))}

      {/* The first series lies on top. */}
      {lines
        .map(
          ({ fill }, index) =>
            fill && (
              <g key={index}>
                <FadingFill id={fillId(index)} color={chartColor(index)} opacity={0.26} />
                <path d={fill} fill={`url(#${fillId(index)})`} />
              </g>
            ),
        )
        .toReversed()}
      {lines.map(({ line, lonePoints }, index) => (
        <g key={index}>
          <path
            d={line}
            fill="none"
            stroke={chartColor(index)}
            strokeWidth={2}
            strokeLinecap="round"
            strokeLinejoin="round"
          />
          {lonePoints.map(({ x, y }) => (
            <circle key={x} cx={x} cy={y} r={2.5} fill={chartColor(index)} />
          ))}
        </g>
      ))}

      {categories.map((_, category) => {
        const x = xOf(category);
        // Keeps the first stripe off the tick labels. With the plot starting at 40 and a step of
        // 100, a category at 40 would begin at -10 and is held at 40.
        const start = Math.max(plot.left, x - step / 2);
        return (
          // Categories may share a label, and none of them moves.
          <g key={category} {...watch(category, categoryName(categories, series, category, unit))}>
            <rect x={start} y={plot.top} width={step} height={plot.height} fill="transparent" />
            {hovered === category && (
              <line
                x1={x}
                x2={x}
                y1={plot.top}
                y2={bottom}
                stroke="var(--muted)"
                strokeOpacity={0.55}
                strokeDasharray="4 4"
              />
            )}
            {hovered === category &&
              lines.map(
                ({ points }, index) =>
                  points[category] && (
                    <circle
                      key={index}
                      cx={x}
                      cy={points[category].y}
                      r={4.5}
                      fill={chartColor(index)}
                      stroke="var(--surface)"
                      strokeWidth={2}
                    />
                  ),
              )}
          </g>
        );
      })}
    </ChartPicture>
  );
}
