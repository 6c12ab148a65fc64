import { useMemo } from 'react';
import { shortenSandboxPaths } from '../messages/sandboxPaths';
import { useT } from '../text/translation';

/** Shortens the paths in what a bot wrote: people only know the names of its files. */
export function useShortPaths(): (text: string) => string {
  const t = useT();
  return useMemo(() => (text) => shortenSandboxPaths(text, t('tools.path')), [t]);
}
