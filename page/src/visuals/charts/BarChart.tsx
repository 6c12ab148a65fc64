/*
 * Draws bars for each category, upright or lying, side by side or stacked, with a tooltip for the
 * category under the pointer. The values become bars first, their ends give the scale, and the
 * scale gives the unit of the axis. Only then does the geometry for the chosen orientation turn
 * all this into positions. The drawing asks that geometry for each place, so it needs no cases of
 * its own for the two orientations.
 */
import { useMemo } from 'react';
import { ChartTooltip } from '../../kit/ChartTooltip';
import { barsOf, horizontalBars, MAX_VALUE_LENGTH, verticalBars } from './barGeometry';
import { ChartPicture } from './ChartPicture';
import { niceScale } from './chartScale';
import { categoryFigures, categoryName, type SeriesChartProps } from './chartSeries';
import { axisUnit, chartColor, formatTick, formatValueWithUnit } from './chartText';
import { CHART_WIDTH, useLetterSize } from './letters';
import { useHovered } from './useHovered';

interface BarChartProps extends SeriesChartProps {
  orientation?: 'vertical' | 'horizontal';
}

export function BarChart({
  categories,
  series,
  orientation = 'vertical',
  stacked = false,
  unit,
  ariaLabel,
  className,
}: BarChartProps) {
  const { hovered, watch, leave } = useHovered();
  const { picture, letterSize } = useLetterSize();
  // Values are written beside the bars only if they lie flat and there is a single series.
  const writesValues = orientation === 'horizontal' && series.length === 1;
  const { bars, scale, place, valueUnit } = useMemo(() => {
    // A single series is never treated as stacked.
    const isStacked = stacked && series.length > 1;
    const bars = categories.map((_, category) => barsOf(series, category, isStacked));
    // The zero keeps the base line within the scale: bars that end at 20 and 50 give a range from
    // 0 to 50, not from 20. It also covers a chart without bars, where Math.min of nothing would
    // be Infinity.
    const ends = [0, ...bars.flat().map(({ to }) => to)];
    const scale = niceScale(Math.min(...ends), Math.max(...ends));
    const geometry = orientation === 'vertical' ? verticalBars : horizontalBars;
    const valueUnit = axisUnit(scale.ticks, unit, MAX_VALUE_LENGTH[orientation]);
    // Stacked bars share one place in their category, others need one for each series. The texts
    // of ticks and values are formatted just as they are drawn below, so the geometry works with
    // what will really be seen; a change to one has to be made to the other.
    const place = geometry(categories.length, isStacked ? 1 : series.length, scale, {
      letterSize,
      categories,
      ticks: scale.ticks.map((tick) => formatTick(tick, valueUnit)),
      values: writesValues
        ? bars.flat().map(({ to }) => formatValueWithUnit(to, valueUnit, true))
        : [],
    });
    return { bars, scale, place, valueUnit };
  }, [categories, series, stacked, orientation, unit, letterSize, writesValues]);

  // Every tick has its grid line, but only some have a label: with labelledTicks at 2, those at
  // index 0, 2 and 4. The line at zero is a little stronger. While a category is hovered, its
  // stripe gets a faint tint and the bars of the others fade.
  return (
    <ChartPicture
      ref={picture}
      letterSize={letterSize}
      slot="bar-chart"
      orientation={orientation}
      width={CHART_WIDTH}
      height={place.height}
      ariaLabel={ariaLabel}
      className={className}
      onPointerLeave={leave}
      tooltip={
        hovered !== null && (
          <ChartTooltip.Overlay
            {...place.tooltip(hovered)}
            header={categories[hovered]}
            entries={categoryFigures(series, hovered, unit)}
          />
        )
      }
    >
      {valueUnit !== unit && <text y={2}>{unit}</text>}
      {scale.ticks.map((tick, index) => (
        <g key={tick}>
          <line
            {...place.gridLine(tick)}
            stroke="var(--muted)"
            strokeOpacity={tick === 0 ? 0.25 : 0.14}
          />
          {index % place.labelledTicks === 0 && (
            <text {...place.tickLabel(tick)}>{formatTick(tick, valueUnit)}</text>
          )}
        </g>
      ))}
      {place.categoryLabels(categories).map(({ text, anchor, ...position }) => (
        <text
          key={`${position.x} ${position.y}`}
          {...position}
          textAnchor={anchor}
          className="tovrane-chart-category"
        >
          {text}
        </text>
      ))}
      {bars.map((ofCategory, category) => (
        // Categories may share a label, and none of them moves.
        <g key={category} {...watch(category, categoryName(categories, series, category, unit))}>
          <rect
            {...place.stripe(category)}
            rx={4}
            fill="currentColor"
            fillOpacity={hovered === category ? 0.05 : 0}
          />
          {ofCategory.map((bar) => {
            // A written value starts 6 after the end of its bar, so a bar at 100 with a width of
            // 80 has its text at 186. It is centred on the bar's height by the same 0.35 of the
            // letter size.
            const rect = place.bar(category, bar);
            return (
              <g key={bar.series}>
                <rect
                  {...rect}
                  rx={3}
                  fill={chartColor(bar.series)}
                  opacity={hovered === null || hovered === category ? 0.92 : 0.65}
                />
                {writesValues && (
                  <text
                    x={rect.x + rect.width + 6}
                    y={rect.y + rect.height / 2 + 0.35 * letterSize}
                    className="tovrane-chart-value"
                  >
                    {formatValueWithUnit(bar.to, valueUnit, true)}
                  </text>
                )}
              </g>
            );
          })}
        </g>
      ))}
    </ChartPicture>
  );
}
