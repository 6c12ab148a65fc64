import type { ReactNode } from 'react';
import { FailureLine } from '../kit/FailureLine';

interface PanelFooterProps {
  problems: readonly (string | undefined)[];
  children: ReactNode;
}

/**
 * Stays in view below a long page, together with what keeps it from being saved. It covers the
 * three pixels that a dialog's body keeps for focus rings.
 */
export function PanelFooter({ problems, children }: PanelFooterProps) {
  return (
    <footer className="sticky -bottom-[3px] z-10 border-t border-separator bg-overlay pt-4 pb-[3px]">
      {problems.map((text, index) => (
        <div key={index} className="mb-3 *:mt-0 empty:hidden">
          <FailureLine text={text} />
        </div>
      ))}
      <div className="flex flex-wrap items-center justify-end gap-2">{children}</div>
    </footer>
  );
}
