import type { ComponentProps } from 'react';

interface PlainIconButtonProps extends ComponentProps<'button'> {
  label: string;
}

/** A plain button: the kit's own would take most of the time that a long conversation opens in. */
export const PlainIconButton = ({ label, ...props }: PlainIconButtonProps) => (
  <button
    type="button"
    aria-label={label}
    title={label}
    {...props}
    className="grid size-6 cursor-(--cursor-interactive) place-items-center rounded-full text-muted outline-none transition-colors hover:bg-default hover:text-foreground focus-visible:status-focused aria-expanded:bg-default [&>svg]:size-3.5"
  />
);
