import { formatValueWithUnit, chartColor } from './chartText';

export interface ChartSeries {
  name: string;
  /** One for each category; null where there is none. */
  y: readonly (number | null)[];
}

export interface SeriesChartProps {
  categories: readonly string[];
  series: readonly ChartSeries[];
  stacked?: boolean;
  unit?: string;
  ariaLabel: string;
  className?: string;
}

/** What every series holds in one category, for the tooltip. */
export const categoryFigures = (
  series: readonly ChartSeries[],
  category: number,
  unit: string | undefined,
) =>
  series.map(({ name, y }, index) => ({
    label: name,
    value: formatValueWithUnit(y[category], unit),
    color: chartColor(index),
  }));

/** The same for who hears the chart. */
export const categoryName = (
  categories: readonly string[],
  series: readonly ChartSeries[],
  category: number,
  unit: string | undefined,
): string => {
  const figures = categoryFigures(series, category, unit);
  return `${categories[category]}: ${figures.map(({ label, value }) => `${label} ${value}`).join(', ')}`;
};
