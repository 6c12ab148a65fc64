/*
 * Lays out labelled values as a description list: the grid has two columns, so each label and its
 * value must be its direct children, hence the fragment.
 */
import type { ReactNode } from 'react';

export const Facts = ({ children }: { children: ReactNode }) => (
  <dl className="grid grid-cols-[auto_minmax(0,1fr)] gap-x-4 gap-y-1.5 rounded-xl bg-default/50 px-3 py-2.5 text-sm">
    {children}
  </dl>
);

export const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <>
    <dt className="text-muted first-letter:uppercase">{label}</dt>
    <dd className="min-w-0 text-foreground">{children}</dd>
  </>
);
