import type { ComponentProps } from 'react';
import { part } from './part';
import { TrendChip } from './TrendChip';

const KpiTrend = (props: ComponentProps<typeof TrendChip>) => (
  <dd className="contents">
    <TrendChip data-slot="kpi-trend" {...props} />
  </dd>
);

const SparklineBox = part(
  'dd',
  'kpi-sparkline',
  'mask-[linear-gradient(to_right,transparent,black_10%,black_90%,transparent)]',
);
const FooterText = part('dd', 'kpi-footer', 'text-xs wrap-anywhere text-muted');

/** A figure that somebody watches. What is in it stands in groups, as in every list of terms. */
export const Kpi = Object.assign(
  part('dl', 'kpi', '@container flex min-w-0 flex-col gap-1 rounded-2xl bg-surface-secondary p-3'),
  {
    Header: part('div', 'kpi-header', 'flex items-center justify-between gap-2'),
    Title: part('dt', 'kpi-title', 'truncate text-xs font-medium text-muted'),
    Content: part('div', 'kpi-content', 'flex flex-wrap items-center gap-x-2 gap-y-1'),
    Value: part(
      'dd',
      'kpi-value',
      'min-w-0 text-lg leading-snug font-semibold wrap-anywhere tabular-nums',
    ),
    Trend: KpiTrend,
    Sparkline: (props: ComponentProps<'dd'>) => (
      <div className="contents">
        <SparklineBox {...props} />
      </div>
    ),
    Footer: (props: ComponentProps<'dd'>) => (
      <div className="contents">
        <FooterText {...props} />
      </div>
    ),
  },
);

const Tiles = part(
  'div',
  'kpi-group',
  'grid grid-cols-[repeat(auto-fit,minmax(min(100%,9rem),1fr))] gap-2.5',
);

export const KpiGroup = (props: ComponentProps<typeof Tiles>) => <Tiles role="group" {...props} />;
