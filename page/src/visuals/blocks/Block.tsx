import type { ReactNode } from 'react';

interface BlockProps {
  kind: string;
  title?: string;
  /** Stand at the end of the title's line. */
  controls?: ReactNode;
  children: ReactNode;
  [data: `data-${string}`]: string | undefined;
}

/** One block of a visual. All headings of a visual are of one level, since any may be missing. */
export const Block = ({ kind, title, controls, children, ...data }: BlockProps) => (
  <section {...data} data-visual-block={kind} className="flex min-w-0 flex-col gap-2.5">
    {(title || controls) && (
      <header className="flex min-w-0 flex-wrap items-center justify-end gap-x-2 gap-y-1.5">
        {title && (
          <h3 dir="auto" className="min-w-24 flex-1 truncate text-sm font-semibold" title={title}>
            {title}
          </h3>
        )}
        {controls}
      </header>
    )}
    {children}
  </section>
);
