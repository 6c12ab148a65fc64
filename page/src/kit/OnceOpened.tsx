import { use, useState, type ReactNode } from 'react';
import { DisclosureStateContext } from 'react-aria-components/Disclosure';

/** What a disclosure holds, drawn only from its first opening on: most are never opened. */
export function OnceOpened({ children }: { children: ReactNode }) {
  const isExpanded = use(DisclosureStateContext)?.isExpanded ?? true;
  const [wasOpened, setOpened] = useState(isExpanded);
  if (isExpanded && !wasOpened) setOpened(true);
  return isExpanded || wasOpened ? children : null;
}
