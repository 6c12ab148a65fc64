import type { ComponentProps } from 'react';
import { FailureLine } from './FailureLine';
import { keepFocus } from './keepFocus';
import { RetryButton } from './RetryButton';

interface LoadFailureProps extends ComponentProps<typeof RetryButton> {
  text: string;
}

/** Stands where everything is missing, because it could not be fetched or drawn. */
export const LoadFailure = ({ text, ...button }: LoadFailureProps) => (
  // Once it has helped, its button is gone with the focus.
  <div ref={keepFocus} className="m-auto grid max-w-90 justify-items-center gap-4 p-6 *:mt-0">
    <FailureLine text={text} />
    <RetryButton variant="secondary" {...button} />
  </div>
);
