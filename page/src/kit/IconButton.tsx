import { Button, Tooltip } from '@heroui/react';
import type { ComponentProps, ReactNode } from 'react';
import { joinClasses } from './classNames';

type ButtonProps = ComponentProps<typeof Button>;
type Placement = ComponentProps<typeof Tooltip.Content>['placement'];

interface IconButtonProps extends Omit<ButtonProps, 'aria-label' | 'isIconOnly' | 'children'> {
  label: string;
  tooltip?: string;
  placement?: Placement;
  hasTooltip?: boolean;
  children: ReactNode;
}

/** A button whose picture needs its name said: on hover, on focus and to a screen reader. */
export function IconButton({
  label,
  tooltip = label,
  placement = 'bottom',
  hasTooltip = true,
  variant = 'ghost',
  size = 'sm',
  isDisabled = false,
  ...button
}: IconButtonProps) {
  return (
    // One that lingered would take the next Escape for itself.
    <Tooltip delay={400} closeDelay={0} isDisabled={!hasTooltip}>
      <Button
        {...button}
        {...(isDisabled && AT_REST)}
        variant={variant}
        size={size}
        isIconOnly
        aria-label={label}
      />
      <Tooltip.Content placement={placement}>{tooltip}</Tooltip.Content>
    </Tooltip>
  );
}

/**
 * Can't be pressed, but still be pointed at and focused: one that is really disabled never shows
 * the tooltip that tells why.
 */
const AT_REST: Partial<ButtonProps> = {
  isPending: true,
  render: ({ className, ...props }) => (
    <button
      {...props}
      data-pending={undefined}
      data-disabled
      className={joinClasses(
        className,
        'pointer-events-auto transform-none [--button-bg-hover:var(--button-bg)] [--button-bg-pressed:var(--button-bg)]',
      )}
    />
  ),
};
