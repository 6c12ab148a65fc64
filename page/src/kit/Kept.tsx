import { Suspense, use, type ReactNode } from 'react';

interface KeptProps {
  isHidden: boolean;
  children: ReactNode;
}

/**
 * Keeps all that stands and goes on in it while it is hidden: what was typed and opened, how far
 * somebody has read, a recording. Until it is seen again, it is not drawn.
 */
export const Kept = (props: KeptProps) => (
  <Suspense>
    <Drawn {...props} />
  </Suspense>
);

const NEVER = new Promise<never>(() => {});

/** What waits is hidden by React, with its state and its effects, and its news wait with it. */
function Drawn({ isHidden, children }: KeptProps) {
  if (isHidden) use(NEVER);
  return children;
}
