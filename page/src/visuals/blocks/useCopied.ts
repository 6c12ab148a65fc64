import { useEffect, useState } from 'react';

const CONFIRMED_MS = 1500;

/** Copies texts, and remembers for a moment which one it was. */
export function useCopied<Name extends string>() {
  const [copied, setCopied] = useState<{ name: Name } | null>(null);

  useEffect(() => {
    if (!copied) return undefined;
    const timer = setTimeout(() => setCopied(null), CONFIRMED_MS);
    return () => clearTimeout(timer);
  }, [copied]);

  return {
    copied: copied?.name,
    async copy(name: Name, text: string) {
      if (await copyText(text)) setCopied({ name });
    },
  };
}

/** Whether the text is on the clipboard now. */
async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    return false;
  }
}
