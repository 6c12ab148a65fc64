// oxlint-disable-next-line no-restricted-imports
import { Spinner as Wheel } from '@heroui/react';
import type { ComponentProps } from 'react';

type SpinnerProps = Omit<ComponentProps<typeof Wheel>, 'size'>;

/** Something is under way. The words beside it say so, or its label where there are none. */
export const Spinner = ({ 'aria-label': label, ...look }: SpinnerProps) => (
  <Wheel
    {...look}
    size="sm"
    role={label === undefined ? 'presentation' : 'status'}
    aria-hidden={label === undefined}
    // Without words of ours it would say "Loading", in English.
    aria-label={label}
  />
);
