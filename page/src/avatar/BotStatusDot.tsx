import type { BotStatus } from '@tovrane/shared/enums';
import type { Translate } from '../text/createTranslation';
import type { MessageKey } from '../text/messages';
import { useT } from '../text/translation';
import './mascot.css';

const BOT_STATUS_DOT_CLASSES: Record<BotStatus, string> = {
  IDLE: 'bg-foreground/25',
  THINKING: 'bg-warning motion-safe:animate-[lively-pulse_2s_ease-in-out_infinite]',
  ACTING: 'bg-accent motion-safe:animate-[lively-pulse_2s_ease-in-out_infinite]',
  AWAITING_APPROVAL: 'border-[1.5px] border-danger',
  ERROR: 'bg-danger',
};

const BOT_STATUS_LABEL_KEYS: Record<BotStatus, MessageKey> = {
  IDLE: 'status.idle',
  THINKING: 'status.thinking',
  ACTING: 'status.acting',
  AWAITING_APPROVAL: 'status.awaitingApproval',
  ERROR: 'status.error',
};

export function botStatusLabel(status: BotStatus, unread: number, t: Translate): string {
  const word = t(BOT_STATUS_LABEL_KEYS[status]);
  if (unread === 0) return word;
  const news = t('sidebar.unread', { count: unread });
  return status === 'IDLE' ? news : `${word} · ${news}`;
}

/** What a bot is doing, and whether it has said something new. */
export function BotStatusDot({
  status,
  unread = 0,
  className = '',
}: {
  status: BotStatus;
  unread?: number;
  className?: string;
}) {
  const label = botStatusLabel(status, unread, useT());
  const look = status === 'IDLE' && unread > 0 ? 'bg-accent' : BOT_STATUS_DOT_CLASSES[status];
  return (
    <span
      role="img"
      aria-label={label}
      title={label}
      data-bot-status={status}
      data-unread={unread > 0 || undefined}
      className={`block size-2 shrink-0 rounded-full ${look} ${className}`}
    />
  );
}
