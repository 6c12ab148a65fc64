import type { ReactNode } from 'react';
import { joinClasses } from './classNames';
import { FailureLine } from './FailureLine';

interface PaneBodyProps {
  /** What went wrong with something in the pane, wherever in it. */
  failure?: string | null;
  /** Stays in view below what scrolls. */
  footer?: ReactNode;
  className?: string;
  children: ReactNode;
}

/** What scrolls in a pane (a `@container`), and below it what has to be seen from anywhere in it. */
export const PaneBody = ({ failure, footer, className, children }: PaneBodyProps) => (
  <>
    {/* With nothing to show, what went wrong stands on top. */}
    <div className="min-h-0 flex-1 overflow-y-auto scrollbar-gutter-stable has-[>div>:empty]:hidden">
      {/* As wide as the pane: the scroll bar stands in the space at its edge, not beside it. What it
          covers is cut off, or the pane would scroll sideways. */}
      <div className="overflow-x-clip">
        <div className={joinClasses('w-[100cqi]', className)}>{children}</div>
      </div>
    </div>
    {failure && (
      <div className="shrink-0 px-5 pb-3">
        <FailureLine text={failure} />
      </div>
    )}
    {footer}
  </>
);
