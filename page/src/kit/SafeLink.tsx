import type { MouseEvent, ReactNode } from 'react';
import { shellBridgeClient } from '../bridge/bridgeClients';

export const isSafeLink = (address: string | undefined): address is string =>
  /^https:\/\//i.test(address ?? '');

interface SafeLinkProps {
  href: string | undefined;
  className?: string;
  children: ReactNode;
}

/** Opens in the system browser. Whatever isn't https stays a text. */
export function SafeLink({ href, className, children }: SafeLinkProps) {
  if (!isSafeLink(href)) {
    return (
      <span data-link-blocked className={className}>
        {children}
      </span>
    );
  }

  function open(event: MouseEvent) {
    event.preventDefault();
    void shellBridgeClient.open(href!);
  }

  return (
    <a
      href={href}
      // These windows have no status line that would tell where it leads.
      title={URL.canParse(href) ? new URL(href).href : undefined}
      rel="noreferrer"
      className={className}
      onClick={open}
      onAuxClick={(event) => event.preventDefault()}
    >
      {children}
    </a>
  );
}
