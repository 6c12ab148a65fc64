import type { ReactNode } from 'react';

/** Names what stands below it. The control says the same to a screen reader. */
export const Caption = ({ children }: { children: ReactNode }) => (
  <span aria-hidden className="text-sm font-medium">
    {children}
  </span>
);

/** A word of the sentence that the fields make up, kept on one line with its field. */
export const ScheduleWord = ({ word, children }: { word: string; children: ReactNode }) => (
  <span className="flex items-center gap-2">
    <span className="text-sm text-muted">{word}</span>
    {children}
  </span>
);
