import type { ReactNode } from 'react';

/** Names what stands below it. The control says the same to a screen reader. */
export const Caption = ({ children }: { children: ReactNode }) => (
  <span aria-hidden className="text-sm font-medium">
    {children}
  </span>
);

/** A word of the sentence that the fields make up. */
export const Word = ({ children }: { children: ReactNode }) => (
  <span className="text-sm text-muted">{children}</span>
);
