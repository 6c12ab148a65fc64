import { Button } from '@heroui/react';
import { UserRound } from 'lucide-react';
import { SettingsRow } from '../../kit/SettingsRow';
import type { Pressed } from '../../kit/usePressed';
import { useT } from '../../text/translation';
import type { TelegramPairing } from './createTelegramPairing';
import { PairingCodeChip } from './PairingCodeChip';
import { QrCodeImage } from './QrCodeImage';
import type { TelegramStep } from './telegramStep';
import { TelegramTokenForm } from './TelegramTokenForm';

interface TelegramStepRowProps {
  step: TelegramStep;
  pressed: Pressed;
  pairing: TelegramPairing;
}

/** Where the person is on the way, and what they do next. */
export function TelegramStepRow({ step, pressed, pairing }: TelegramStepRowProps) {
  const t = useT();
  const cancel = (
    <Button variant="ghost" size="sm" {...pressed.buttonOf('cancel', pairing.cancel)}>
      {t('settings.cancel')}
    </Button>
  );
  switch (step.kind) {
    case 'connected':
      return (
        <SettingsRow
          label={t('channels.connectedTo', { bot: step.bot })}
          description={
            <span className="flex items-center gap-1.5">
              <UserRound aria-hidden className="size-3.5" />
              <bdi className="truncate">{step.person}</bdi>
            </span>
          }
        />
      );
    case 'claimed':
      return (
        <SettingsRow
          label={t('channels.claimed')}
          description={t('channels.claimed.hint', { name: step.person, bot: step.bot })}
          control={
            <div className="flex gap-2">
              <Button size="sm" {...pressed.buttonOf('confirm', pairing.confirm)}>
                {t('channels.confirm')}
              </Button>
              {cancel}
            </div>
          }
        />
      );
    case 'code': {
      const { bot, code } = step;
      return (
        <SettingsRow
          stacked
          label={t('channels.sendCode', { bot })}
          description={
            code ? (
              <>
                {t('channels.sendCode.hint')} <PairingCodeChip code={code.text} />
              </>
            ) : (
              t('channels.sendCode.newCodeHint')
            )
          }
          control={
            <div className="flex gap-2">
              {code ? (
                <Button size="sm" onPress={() => void pairing.open(code.openUrl)}>
                  {t('channels.openBot', { bot })}
                </Button>
              ) : (
                <Button size="sm" {...pressed.buttonOf('link', pairing.startLink)}>
                  {t('channels.newCode')}
                </Button>
              )}
              {cancel}
            </div>
          }
        />
      );
    }
    case 'token':
      return (
        <SettingsRow
          stacked
          label={t('channels.ownBot')}
          description={t('channels.ownBot.hint')}
          control={<TelegramTokenForm pressed={pressed} pairing={pairing} />}
        />
      );
    case 'create':
      return (
        <SettingsRow
          stacked
          label={t('channels.create')}
          control={
            <div className="flex flex-wrap items-center gap-4">
              <QrCodeImage text={step.createUrl} />
              <div className="min-w-60 flex-1">
                <ol className="list-decimal space-y-2 ps-5 text-sm text-pretty marker:text-muted">
                  <li>{t('channels.create.scan')}</li>
                  <li>{t('channels.create.name')}</li>
                  <li>
                    {t('channels.create.start')} <PairingCodeChip code={step.code} />
                  </li>
                </ol>
                <div className="mt-4 flex flex-wrap gap-1">
                  <Button
                    variant="secondary"
                    size="sm"
                    onPress={() => void pairing.open(step.createUrl)}
                  >
                    {t('channels.openHere')}
                  </Button>
                  <Button variant="secondary" size="sm" onPress={() => pairing.showTokenForm(true)}>
                    {t('channels.useExisting')}
                  </Button>
                  {cancel}
                </div>
              </div>
            </div>
          }
        />
      );
    case 'idle':
      return null;
  }
}
