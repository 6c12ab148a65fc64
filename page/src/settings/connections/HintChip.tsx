import { Chip, Tooltip } from '@heroui/react';
import type { ComponentProps } from 'react';

interface HintChipProps {
  label: string;
  /** Said on hover and on focus. */
  hint: string;
  color?: ComponentProps<typeof Chip>['color'];
}

export function HintChip({ label, hint, color = 'default' }: HintChipProps) {
  return (
    <Tooltip delay={400}>
      <Tooltip.Trigger role="note" className="flex rounded-full">
        <Chip size="sm" variant="soft" color={color}>
          {label}
        </Chip>
      </Tooltip.Trigger>
      <Tooltip.Content className="max-w-72">{hint}</Tooltip.Content>
    </Tooltip>
  );
}
