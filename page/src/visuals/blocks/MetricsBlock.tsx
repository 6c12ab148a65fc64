import type { VisualMetricItem, VisualMetricsBlock } from '@tovrane/shared/visuals';
import { Figure } from '../../kit/Figure';
import { Kpi, KpiGroup } from '../../kit/Kpi';
import { formatChartNumber } from '../charts/chartText';
import { Sparkline } from '../charts/Sparkline';
import { Block } from './Block';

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

function MetricTile({ item }: { item: VisualMetricItem }) {
  const { label, value, delta, trend = 'neutral', sparkline = [], note } = item;
  return (
    <Kpi>
      <Kpi.Header>
        <Kpi.Title dir="auto" title={label}>
          {label}
        </Kpi.Title>
      </Kpi.Header>
      <Kpi.Content>
        <Kpi.Value>
          {typeof value === 'number' ? (
            <Figure>{formatChartNumber(value)}</Figure>
          ) : (
            <bdi>{value}</bdi>
          )}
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
