/*
 * Shows a group of figures, each in a tile with an optional change, trend line and note. Numbers
 * are formatted here, while values that are already texts are shown as they came.
 */
import type { VisualMetricItem, VisualMetricsBlock } from '@tovrane/shared/visuals';
import { Figure } from '../../kit/Figure';
import { Kpi, KpiGroup } from '../../kit/Kpi';
import { formatChartNumber } from '../charts/chartText';
import { textWidth } from '../charts/letters';
import { Sparkline } from '../charts/Sparkline';
import { Block } from './Block';

/**
 * Used for the sparkline alone; the change beside the value gets the trend itself and not a
 * colour.
 */
const TREND_COLOURS = { up: 'var(--success)', down: 'var(--danger)', neutral: 'var(--chart-1)' };

export const MetricsBlock = ({ block }: { block: VisualMetricsBlock }) => (
  <Block kind="metrics" title={block.title}>
    <KpiGroup>
      {block.items.map((item, index) => (
        // Figures may share a label, and none of them moves.
        <MetricTile key={index} item={item} />
      ))}
    </KpiGroup>
  </Block>
);

/** A number must not break. One that is too long for its tile has smaller letters. */
function fittingSize(value: string) {
  // The longest word decides, since a line can break only at white space. With a width of 10 at
  // letter size 1, 95 / 10 is floored to 9cqi, so that word takes about 90% of its container's
  // width.
  const longest = Math.max(...value.split(/\s/).map((word) => textWidth(word, 1)));
  return { fontSize: `clamp(0.75rem, ${Math.floor(95 / longest)}cqi, 1em)` };
}

function MetricTile({ item }: { item: VisualMetricItem }) {
  // A missing trend counts as neutral. A missing sparkline becomes an empty list, and fewer than
  // two values draw no line.
  const { label, value, delta, trend = 'neutral', sparkline = [], note } = item;
  const text = typeof value === 'number' ? formatChartNumber(value) : value;
  return (
    <Kpi>
      <Kpi.Header>
        <Kpi.Title dir="auto" title={label}>
          {label}
        </Kpi.Title>
      </Kpi.Header>
      <Kpi.Content>
        <Kpi.Value>
          <span style={fittingSize(text)}>
            {typeof value === 'number' ? <Figure>{text}</Figure> : <bdi>{text}</bdi>}
          </span>
        </Kpi.Value>
        {delta && (
          <Kpi.Trend trend={trend}>
            <bdi>{delta}</bdi>
          </Kpi.Trend>
        )}
      </Kpi.Content>
      {sparkline.length > 1 && (
        <Kpi.Sparkline>
          <Sparkline values={sparkline} color={TREND_COLOURS[trend]} />
        </Kpi.Sparkline>
      )}
      {note && (
        <Kpi.Footer>
          <bdi>{note}</bdi>
        </Kpi.Footer>
      )}
    </Kpi>
  );
}
