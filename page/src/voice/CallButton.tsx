import { Button, Tooltip } from '@heroui/react';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { Phone, PhoneOff } from 'lucide-react';
import { FreshQuestion } from '../kit/FreshQuestion';
import { IconButton } from '../kit/IconButton';
import { useStorePart } from '../store/store';
import { useT } from '../text/translation';
import { useVoice } from './VoiceProvider';

interface CallButtonProps {
  bot: BotWithSandbox | undefined;
  isIconOnly?: boolean;
}

/** Calls the bot, and hangs up. */
export function CallButton({ bot, isIconOnly = false }: CallButtonProps) {
  const t = useT();
  const { call } = useVoice();
  const isInCall = useStorePart(call.snapshot, ({ phase }) => phase !== 'idle');
  const label = isInCall ? t('call.hangUp') : t('call.call', { name: bot?.name ?? t('call.aBot') });
  const Icon = isInCall ? PhoneOff : Phone;
  const button = {
    'data-call-button': isInCall ? 'in-call' : 'idle',
    variant: isInCall ? 'danger' : 'primary',
    size: 'sm',
    isDisabled: !bot,
    onPress: () => (isInCall ? call.hangUp() : bot && call.start(bot)),
  } as const;
  return (
    // The second click of two must not call again.
    <FreshQuestion question={isInCall} isOldAtFirst>
      {isIconOnly ? (
        <IconButton
          {...button}
          label={label}
          placement="left"
          className="tovrane-bot-context window-no-drag rounded-full"
        >
          <Icon aria-hidden />
        </IconButton>
      ) : (
        <Tooltip delay={400}>
          <Button
            {...button}
            className="tovrane-bot-context window-no-drag max-w-44 min-w-0 rounded-full"
          >
            <Icon aria-hidden className="size-3.5 shrink-0" />
            <span className="truncate">{label}</span>
          </Button>
          <Tooltip.Content placement="bottom">{label}</Tooltip.Content>
        </Tooltip>
      )}
    </FreshQuestion>
  );
}
