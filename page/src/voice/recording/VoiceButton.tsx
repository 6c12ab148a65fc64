import type { ComponentProps } from 'react';
import { IconButton } from '../../kit/IconButton';

/** A round button that still says why it can't be pressed. */
export function VoiceButton({
  label,
  tooltip = label,
  isDisabled,
  className = '',
  ...button
}: ComponentProps<typeof IconButton>) {
  return (
    // A disabled button gets no pointer, and so shows no tooltip of its own.
    <span title={isDisabled ? tooltip : undefined} className="inline-flex">
      <IconButton
        {...button}
        label={label}
        tooltip={tooltip}
        placement="top"
        isDisabled={isDisabled}
        className={`rounded-full ${className}`}
      />
    </span>
  );
}
