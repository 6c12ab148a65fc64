import { Chip } from '@heroui/react';
import type { ComponentProps, ReactNode } from 'react';
import { joinClasses } from './classNames';

const TRENDS = {
  neutral: { color: 'default', arrow: null },
  up: { color: 'success', arrow: 'M8 12.5V3.5M4.5 7 8 3.5 11.5 7' },
  down: { color: 'danger', arrow: 'M8 3.5v9M11.5 9 8 12.5 4.5 9' },
} as const;

interface TrendChipProps extends Omit<ComponentProps<'span'>, 'color'> {
  trend?: keyof typeof TRENDS;
  size?: ComponentProps<typeof Chip>['size'];
  variant?: ComponentProps<typeof Chip>['variant'];
  'data-slot'?: string;
  children: ReactNode;
}

/** By how much a figure changed, and whether that is up or down. */
export function TrendChip({
  trend = 'neutral',
  size = 'sm',
  variant = 'soft',
  className,
  children,
  'data-slot': slot = 'trend-chip',
  ...props
}: TrendChipProps) {
  const { color, arrow } = TRENDS[trend];
  return (
    <Chip
      {...props}
      color={color}
      size={size}
      variant={variant}
      // The chip insists on its own name; parts are found by ours.
      render={(chip) => <span {...chip} data-slot={slot} data-trend={trend} />}
      className={joinClasses('tabular-nums', className)}
    >
      {arrow && (
        <svg
          aria-hidden
          data-slot="trend-chip-indicator"
          viewBox="0 0 16 16"
          className="size-3 shrink-0 fill-none stroke-current stroke-2"
          strokeLinecap="round"
          strokeLinejoin="round"
        >
          <path d={arrow} />
        </svg>
      )}
      <Chip.Label>{children}</Chip.Label>
    </Chip>
  );
}
