import { Disclosure } from '@heroui/react';
import { createContext, useContext, type ComponentProps, type ReactNode } from 'react';
import { TextShimmer } from './TextShimmer';

const LiveContext = createContext(false);

interface LiveDisclosureProps extends ComponentProps<typeof Disclosure> {
  isLive: boolean;
}

/** Something to open whose label shimmers while its content still grows. */
export const LiveDisclosure = ({ isLive, ...props }: LiveDisclosureProps) => (
  <LiveContext value={isLive}>
    <Disclosure {...props} />
  </LiveContext>
);

export const LiveDisclosureLabel = ({ children }: { children: ReactNode }) => (
  <>
    {useContext(LiveContext) ? <TextShimmer>{children}</TextShimmer> : children}
    <Disclosure.Indicator className="ms-0 size-3.5 text-muted" />
  </>
);
