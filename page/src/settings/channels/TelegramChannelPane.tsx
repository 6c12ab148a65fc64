import { Button } from '@heroui/react';
import { timerDelay } from '@tovrane/shared/timer-delay';
import { Send } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useApiClient } from '../../api/ApiClientContext';
import { shellBridgeClient } from '../../bridge/bridgeClients';
import { FailureLine } from '../../kit/FailureLine';
import { SettingsRow } from '../../kit/SettingsRow';
import { SettingsSection } from '../../kit/SettingsSection';
import { Spinner } from '../../kit/Spinner';
import { usePressed } from '../../kit/usePressed';
import { pollEvery } from '../../store/pollEvery';
import { useStore } from '../../store/store';
import { useT } from '../../text/translation';
import { createTelegramPairing } from './createTelegramPairing';
import { telegramStep } from './telegramStep';
import { TelegramStepRow } from './TelegramStepRow';

/** While the phone is in the person's hand, and otherwise. */
const PAIRING_CHECK_MS = 2500;
const IDLE_CHECK_MS = 15_000;

function useTelegramPairing() {
  const client = useApiClient();
  const [pairing] = useState(() => createTelegramPairing(client, shellBridgeClient));
  const view = useStore(pairing.view);
  const { channel, link, registered } = view;

  const isPairing = Boolean(link ?? registered ?? channel?.pending);
  useEffect(
    () => pollEvery(isPairing ? PAIRING_CHECK_MS : IDLE_CHECK_MS, pairing.check, 0),
    [isPairing, pairing],
  );

  const expiresAt = (registered ?? link)?.expiresAt.getTime();
  useEffect(() => {
    // A new code can't have run out: this computer's clock is ahead, and only a check can tell.
    if (expiresAt === undefined || expiresAt <= Date.now()) return undefined;
    const timer = setTimeout(pairing.expire, timerDelay(expiresAt - Date.now()));
    return () => clearTimeout(timer);
  }, [expiresAt, pairing]);

  return { pairing, view };
}

export function TelegramChannelPane() {
  const t = useT();
  const { pairing, view } = useTelegramPairing();
  const { channel } = view;
  const pressed = usePressed();
  const step = telegramStep(view);
  const problem = view.actionProblem ?? view.checkProblem;
  return (
    <div>
      <SettingsSection title={t('channels.title')}>
        <div className="flex items-center ps-4">
          <span className="flex size-9 shrink-0 items-center justify-center rounded-xl bg-accent-soft text-accent">
            <Send aria-hidden className="size-4 rtl:-scale-x-100" />
          </span>
          <div className="min-w-0 flex-1">
            <SettingsRow
              label="Telegram"
              description={t('channels.telegram.description')}
              control={
                step.kind === 'connected' ? (
                  <Button
                    variant="danger-soft"
                    size="sm"
                    {...pressed.buttonOf('disconnect', pairing.disconnect)}
                  >
                    {t('channels.disconnect')}
                  </Button>
                ) : (
                  step.kind === 'idle' && (
                    <Button
                      size="sm"
                      {...pressed.buttonOf(
                        'connect',
                        pairing.connect,
                        channel?.configured ?? false,
                      )}
                    >
                      {t(pressed.isBusy ? 'channels.connecting' : 'channels.connect')}
                    </Button>
                  )
                )
              }
            />
          </div>
        </div>
        {!channel && problem === null && (
          <p role="status" className="flex min-h-13 items-center gap-2 px-4 text-sm text-muted">
            <Spinner color="current" />
            {t('channels.checking')}
          </p>
        )}
        {channel?.configured === false && (
          <SettingsRow label={t('channels.disabled')} description={t('channels.disabled.hint')} />
        )}
        <TelegramStepRow step={step} pressed={pressed} pairing={pairing} />
      </SettingsSection>
      <div className="px-4">
        <FailureLine text={problem ? t(problem) : undefined} />
        {step.kind === 'connected' && (
          <p className="mt-3 text-sm text-pretty text-muted">{t('channels.commands')}</p>
        )}
        <p className="mt-3 text-sm text-pretty text-muted">{t('channels.privacy')}</p>
      </div>
    </div>
  );
}
