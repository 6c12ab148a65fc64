import type { ComponentProps, ReactNode } from 'react';
import { joinClasses } from './classNames';
import { Figure } from './Figure';
import { part } from './part';

const ChartTooltipRoot = part(
  'div',
  'chart-tooltip',
  'pointer-events-none flex min-w-36 flex-col gap-1 rounded-xl bg-overlay px-3 py-2 text-xs tabular-nums shadow-overlay',
);

const ChartTooltipHeader = part('div', 'chart-tooltip-header', 'text-muted');

type Indicator = 'dot' | 'line';

interface Entry {
  label: ReactNode;
  value: ReactNode;
  color: string;
}

interface ItemProps extends Omit<ComponentProps<'div'>, 'color' | 'children'>, Entry {
  indicator?: Indicator;
}

const ChartTooltipItem = ({
  label,
  value,
  color,
  indicator = 'dot',
  className,
  ...props
}: ItemProps) => (
  <div
    data-slot="chart-tooltip-item"
    {...props}
    className={joinClasses('flex items-center gap-2', className)}
  >
    <span
      aria-hidden
      data-slot="chart-tooltip-indicator"
      className={`shrink-0 rounded-full ${indicator === 'dot' ? 'size-2' : 'h-3 w-1'}`}
      style={{ background: color }}
    />
    <span className="text-muted">{label}</span>
    <span className="ms-auto ps-3 font-medium">
      <Figure>{value}</Figure>
    </span>
  </div>
);

interface OverlayProps extends Omit<ComponentProps<'div'>, 'children'> {
  /** The point under the pointer, in percent of the chart's box. */
  xPct: number;
  yPct: number;
  header?: ReactNode;
  entries: readonly Entry[];
  indicator?: Indicator;
  footer?: ReactNode;
}

const between = (least: number, value: number, most: number) =>
  Math.min(Math.max(value, least), most);

/** The tooltip beside the point, on the side where the chart has more room. */
const ChartTooltipOverlay = ({
  xPct,
  yPct,
  header,
  entries,
  indicator,
  footer,
  className,
  ...props
}: OverlayProps) =>
  entries.length > 0 && (
    <div
      className="pointer-events-none absolute z-10"
      style={{ left: `${between(4, xPct, 96)}%`, top: `${between(8, yPct, 82)}%` }}
    >
      <ChartTooltipRoot
        {...props}
        className={joinClasses(
          'absolute w-max max-w-64 -translate-y-1/5',
          xPct > 58 ? 'right-2.5' : 'left-2.5',
          className,
        )}
      >
        {header && <ChartTooltipHeader>{header}</ChartTooltipHeader>}
        {entries.map((entry, index) => (
          // Two series may share a label, and none of them moves.
          <ChartTooltipItem key={index} {...entry} indicator={indicator} />
        ))}
        {footer}
      </ChartTooltipRoot>
    </div>
  );

/** The figures at one point of a chart. */
export const ChartTooltip = Object.assign(ChartTooltipRoot, {
  Header: ChartTooltipHeader,
  Item: ChartTooltipItem,
  Overlay: ChartTooltipOverlay,
});
