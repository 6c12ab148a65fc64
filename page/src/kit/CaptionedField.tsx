import type { ReactNode } from 'react';

/** A control under its caption, for those that are only read out their own. */
export const CaptionedField = ({ caption, children }: { caption: string; children: ReactNode }) => (
  <div className="flex min-w-0 flex-col gap-1">
    <span aria-hidden className="text-sm font-medium">
      {caption}
    </span>
    {children}
  </div>
);
