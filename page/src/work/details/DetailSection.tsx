import { useId, type ReactNode } from 'react';
import { keepFocus } from '../../kit/keepFocus';

/** A part of a pane under a quiet heading. */
export function DetailSection({ title, children }: { title: string; children: ReactNode }) {
  const headingId = useId();
  return (
    <section
      ref={keepFocus}
      aria-labelledby={headingId}
      className="flex flex-col gap-2 outline-none"
    >
      <h3 id={headingId} className="px-2 text-xs font-medium text-muted">
        {title}
      </h3>
      {children}
    </section>
  );
}

/** What a piece of work is, name by name. */
export const DetailGrid = ({ children }: { children: ReactNode }) => (
  <div className="grid grid-cols-[minmax(6rem,auto)_minmax(0,1fr)] items-center gap-x-2 gap-y-0.5">
    {children}
  </div>
);

/** One line of a grid. The caption is read out by the control itself. */
export const DetailField = ({ caption, children }: { caption: string; children: ReactNode }) => (
  <>
    <span aria-hidden className="truncate ps-2 text-sm text-muted">
      {caption}
    </span>
    <div className="min-w-0">{children}</div>
  </>
);
