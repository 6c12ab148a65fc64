import { CircleAlert } from 'lucide-react';
import type { ComponentProps, ReactNode } from 'react';
import { joinClasses } from './classNames';

interface FailureBannerProps extends ComponentProps<'div'> {
  /** The way on: to try again, or to put it away. */
  action?: ReactNode;
}

/** What went wrong with more than one field or button. For those there is the FailureLine. */
export const FailureBanner = ({ action, className, children, ...props }: FailureBannerProps) => (
  <div
    role="alert"
    {...props}
    className={joinClasses(
      'flex items-start gap-2.5 rounded-xl bg-danger-soft px-3.5 py-2.5 text-sm text-danger-soft-foreground',
      className,
    )}
  >
    <CircleAlert aria-hidden className="mt-0.5 size-4 shrink-0" />
    <div data-selectable className="max-h-32 min-w-0 flex-1 overflow-y-auto wrap-break-word">
      {children}
    </div>
    {action && (
      <div className="-my-1.5 -me-2 shrink-0 [&_button]:text-danger-soft-foreground">{action}</div>
    )}
  </div>
);
