import type { ReactNode } from 'react';

/** A number as it is written everywhere: in a text that runs from the right, -5 would read 5-. */
export const Figure = ({ children }: { children: ReactNode }) => (
  <bdi dir="ltr" className="tabular-nums">
    {children}
  </bdi>
);
