import { Button, Tooltip } from '@heroui/react';
import { useCopied } from '../kit/useCopied';
import { sandboxPathSegment } from '../messages/sandboxPaths';
import { showHiddenCharacters } from '../text/showHiddenCharacters';
import { useT } from '../text/translation';

const COPIED_MS = 1400;

interface SandboxPathChipProps {
  path: string;
  /** For where the file's name stands already. */
  label?: string;
  className?: string;
}

/** A file on a bot's computer, by its name alone. The whole path is a hover or a press away. */
export function SandboxPathChip({
  path,
  label,
  className = 'tovrane-inline-path',
}: SandboxPathChipProps) {
  const t = useT();
  const segment = label === undefined ? sandboxPathSegment(path) : null;
  const { copied, copy } = useCopied<'path'>(COPIED_MS);

  return (
    <Tooltip delay={150} shouldCloseOnPress={false}>
      <Button
        variant="ghost"
        size="sm"
        className={className}
        data-internal-path-hint
        data-path={path}
        data-path-kind={segment === null ? 'generic' : 'file'}
        aria-label={t('tools.pathLabel', { path })}
        onPress={() => void copy('path', path)}
      >
        {segment ?? label ?? t('tools.path')}
      </Button>
      <Tooltip.Content
        placement="top"
        className="max-w-[min(85vw,440px)] font-mono text-xs break-all"
      >
        {copied ? t('tools.pathCopied') : showHiddenCharacters(path)}
      </Tooltip.Content>
    </Tooltip>
  );
}
