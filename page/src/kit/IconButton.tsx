import { Button, Tooltip } from '@heroui/react';
import type { ComponentProps, ReactNode } from 'react';

type ButtonProps = ComponentProps<typeof Button>;
type Placement = ComponentProps<typeof Tooltip.Content>['placement'];

interface IconButtonProps extends Omit<ButtonProps, 'aria-label' | 'isIconOnly' | 'children'> {
  label: string;
  tooltip?: string;
  placement?: Placement;
  children: ReactNode;
}

/** A button whose picture needs its name said: on hover, on focus and to a screen reader. */
export function IconButton({
  label,
  tooltip = label,
  placement = 'bottom',
  variant = 'ghost',
  size = 'sm',
  ...button
}: IconButtonProps) {
  return (
    // One that lingered would take the next Escape for itself.
    <Tooltip delay={400} closeDelay={0}>
      <Button {...button} variant={variant} size={size} isIconOnly aria-label={label} />
      <Tooltip.Content placement={placement}>{tooltip}</Tooltip.Content>
    </Tooltip>
  );
}
