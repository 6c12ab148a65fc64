import { Button, Chip, Tooltip } from '@heroui/react';
import type { DetectedHarness } from '@tovrane/shared/bridge';
import { RefreshCw, TriangleAlert } from 'lucide-react';
import { SettingsSection } from '../../kit/SettingsSection';
import type { Copied } from '../../kit/useCopied';
import { usePressed } from '../../kit/usePressed';
import { useT } from '../../text/translation';

interface DetectedHarnessesProps {
  harnesses: readonly DetectedHarness[];
  onRefresh(): Promise<void>;
  copies: Copied<string>;
}

/** Which coding agents this computer has, and how to get the others. */
export function DetectedHarnesses({ harnesses, onRefresh, copies }: DetectedHarnessesProps) {
  const t = useT();
  const { isBusy, buttonOf } = usePressed();
  const refresh = (
    <Button
      variant="ghost"
      size="sm"
      {...buttonOf('refresh', onRefresh)}
      className="-my-2 -me-2 h-7 text-xs text-muted"
    >
      <RefreshCw aria-hidden className={`size-3.5 ${isBusy ? 'motion-safe:animate-spin' : ''}`} />
      {t('settings.localHarnesses.refreshHarnesses')}
    </Button>
  );
  return (
    <div data-local-harnesses-detected>
      <SettingsSection title={t('settings.localHarnesses.detectedTitle')} action={refresh}>
        {harnesses.map((harness) => (
          <HarnessRow key={harness.id} harness={harness} copies={copies} />
        ))}
        {!harnesses.some(({ available }) => available) && (
          <p className="flex gap-2 px-4 py-3 text-sm text-pretty text-warning-soft-foreground">
            <TriangleAlert aria-hidden className="mt-0.5 size-4 shrink-0" />
            {t('settings.localHarnesses.noHarnessesInstalled')}
          </p>
        )}
      </SettingsSection>
    </div>
  );
}

function HarnessRow({ harness, copies }: { harness: DetectedHarness; copies: Copied<string> }) {
  const t = useT();
  const { id, label, available, installCommand } = harness;
  const key = `install:${id}`;
  return (
    <div data-detected-harness={id} className="flex min-h-13 items-center gap-3 px-4 py-2.5">
      <div className="min-w-0 flex-1">
        <p className="flex items-center gap-2">
          {label}
          <Chip size="sm" variant="soft" color={available ? 'success' : 'default'}>
            {t(
              available
                ? 'settings.localHarnesses.harnessReady'
                : 'settings.localHarnesses.harnessMissing',
            )}
          </Chip>
        </p>
        {!available && (
          <p
            dir="ltr"
            data-selectable
            title={installCommand}
            className="truncate font-mono text-xs text-muted rtl:text-right"
          >
            {installCommand}
          </p>
        )}
      </div>
      {!available && (
        <Tooltip delay={200}>
          <Button
            variant="secondary"
            size="sm"
            onPress={() => void copies.copy(key, installCommand)}
          >
            {t(
              copies.copied === key
                ? 'settings.localHarnesses.copied'
                : 'settings.localHarnesses.copyInstall',
            )}
          </Button>
          <Tooltip.Content className="max-w-72">
            {t('settings.localHarnesses.copyInstallTooltip', { harness: label })}
          </Tooltip.Content>
        </Tooltip>
      )}
    </div>
  );
}
