import { Button, Tooltip } from '@heroui/react';
import { useEffect, useState } from 'react';
import { copyWithFallback } from '../kit/copyWithFallback';
import { sandboxPathSegment } from '../messages/sandboxPaths';
import { useT } from '../text/translation';

const COPIED_MS = 1400;

/** A file on a bot's computer, by its name alone. The whole path is a hover or a press away. */
export function SandboxPathChip({ path }: { path: string }) {
  const t = useT();
  const segment = sandboxPathSegment(path);
  // A number for each copy, so that another press starts the time anew.
  const [copied, setCopied] = useState(0);

  useEffect(() => {
    if (copied === 0) return undefined;
    const timer = setTimeout(() => setCopied(0), COPIED_MS);
    return () => clearTimeout(timer);
  }, [copied]);

  async function copy() {
    if (await copyWithFallback(path)) setCopied((count) => count + 1);
  }

  return (
    <Tooltip delay={150} shouldCloseOnPress={false}>
      <Button
        variant="ghost"
        size="sm"
        className="tovrane-inline-path"
        data-internal-path-hint
        data-path={path}
        data-path-kind={segment === null ? 'generic' : 'file'}
        aria-label={t('tools.pathLabel', { path })}
        onPress={() => void copy()}
      >
        {segment ?? t('tools.path')}
      </Button>
      <Tooltip.Content
        placement="top"
        className="max-w-[min(85vw,440px)] font-mono text-xs break-all"
      >
        {copied > 0 ? t('tools.pathCopied') : path}
      </Tooltip.Content>
    </Tooltip>
  );
}
