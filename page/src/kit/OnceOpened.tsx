import { use, type ReactNode } from 'react';
import { DisclosureStateContext } from 'react-aria-components/Disclosure';
import { useHasBeen } from '../store/useHasBeen';

/** What a disclosure holds, drawn only from its first opening on: most are never opened. */
export function OnceOpened({ children }: { children: ReactNode }) {
  return useHasBeen(use(DisclosureStateContext)?.isExpanded ?? true) ? children : null;
}
