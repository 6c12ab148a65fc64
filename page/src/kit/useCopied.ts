import { useEffect, useState } from 'react';
import { copyWithFallback } from './copyWithFallback';

export interface Copied<Name extends string> {
  /** What was copied last, for a moment. */
  copied: Name | null;
  copy(name: Name, text: string): Promise<void>;
}

/** Copies texts, and lets the button that was pressed last say for a moment that it worked. */
export function useCopied<Name extends string>(
  shownMs: number,
  write: (text: string) => Promise<boolean> = copyWithFallback,
): Copied<Name> {
  const [last, setLast] = useState<{ name: Name } | null>(null);

  useEffect(() => {
    if (!last) return undefined;
    const timer = setTimeout(() => setLast(null), shownMs);
    return () => clearTimeout(timer);
  }, [last, shownMs]);

  return {
    copied: last?.name ?? null,
    async copy(name, text) {
      if (await write(text)) setLast({ name });
    },
  };
}
