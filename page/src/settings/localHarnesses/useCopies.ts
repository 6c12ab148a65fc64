import { useEffect, useState } from 'react';
import { copyWithFallback } from '../../kit/copyWithFallback';

const COPIED_MS = 2000;

export interface Copies {
  /** What was copied last, for a moment. */
  copied: string | null;
  copy(key: string, text: string): Promise<void>;
}

/** Lets the one button that was pressed last say that it worked. */
export function useCopies(): Copies {
  const [last, setLast] = useState<{ key: string } | null>(null);
  useEffect(() => {
    if (!last) return undefined;
    const timer = setTimeout(() => setLast(null), COPIED_MS);
    return () => clearTimeout(timer);
  }, [last]);
  return {
    copied: last?.key ?? null,
    async copy(key, text) {
      if (await copyWithFallback(text)) setLast({ key });
    },
  };
}
