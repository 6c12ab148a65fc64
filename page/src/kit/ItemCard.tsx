import type { ComponentProps } from 'react';
import { joinClasses } from './classNames';
import { part } from './part';

const LOOKS = {
  default: 'bg-surface shadow-surface',
  outline: 'border border-border bg-surface/60',
  transparent: '',
};

type Variant = keyof typeof LOOKS;

const ItemCardRoot = ({
  variant = 'default',
  className,
  ...props
}: ComponentProps<'div'> & { variant?: Variant }) => (
  <div
    data-slot="item-card"
    data-variant={variant}
    {...props}
    className={joinClasses(
      'flex items-center gap-3 rounded-2xl px-4 py-3',
      LOOKS[variant],
      className,
    )}
  />
);

/** One thing of several, in a row of its own. */
export const ItemCard = Object.assign(ItemCardRoot, {
  Icon: part(
    'div',
    'item-card-icon',
    'flex size-9 shrink-0 items-center justify-center rounded-xl bg-default text-muted [&_svg]:size-4',
  ),
  Content: part('div', 'item-card-content', 'flex min-w-0 flex-1 flex-col'),
  Title: part('span', 'item-card-title', 'text-sm font-medium'),
  Description: part('span', 'item-card-description', 'text-xs text-muted'),
});

interface ItemCardGroupProps extends ComponentProps<'div'> {
  layout?: 'list' | 'grid';
  /** Of the grid. */
  columns?: number;
  variant?: Variant;
}

const ONE_SURFACE =
  'overflow-clip rounded-2xl bg-surface shadow-surface *:data-[slot=item-card]:rounded-none *:data-[slot=item-card]:shadow-none';

export const ItemCardGroup = ({
  layout = 'list',
  columns = 2,
  variant = 'default',
  className,
  style,
  ...props
}: ItemCardGroupProps) => (
  <div
    data-slot="item-card-group"
    data-layout={layout}
    {...props}
    className={joinClasses(
      layout === 'grid' ? 'grid gap-3' : 'flex flex-col',
      layout === 'list' && variant === 'default' && `${ONE_SURFACE} divide-y divide-separator`,
      className,
    )}
    style={
      layout === 'grid'
        ? { gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))`, ...style }
        : style
    }
  />
);
