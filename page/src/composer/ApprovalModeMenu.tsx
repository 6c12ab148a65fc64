import { Dropdown } from '@heroui/react';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { Hand, ShieldAlert, ShieldCheck, type LucideIcon } from 'lucide-react';
import { memo } from 'react';
import { IconButton } from '../kit/IconButton';
import type { MessageKey } from '../text/messages';
import { useT } from '../text/translation';
import { useBotSetting } from './useBotSetting';

type ApprovalMode = BotWithSandbox['approvalMode'];

interface ApprovalModeEntry {
  id: ApprovalMode;
  label: MessageKey;
  description: MessageKey;
  Icon: LucideIcon;
  warns?: true;
}

const APPROVAL_MODES: readonly ApprovalModeEntry[] = [
  {
    id: 'ASK',
    label: 'composer.approval.ask',
    description: 'composer.approval.ask.hint',
    Icon: Hand,
  },
  {
    id: 'AUTO',
    label: 'composer.approval.auto',
    description: 'composer.approval.auto.hint',
    Icon: ShieldCheck,
  },
  {
    id: 'FULL',
    label: 'composer.approval.full',
    description: 'composer.approval.full.hint',
    Icon: ShieldAlert,
    warns: true,
  },
];

/** A mode that this version doesn't know reads as the middle one. */
const approvalModeEntry = (mode: ApprovalMode) =>
  APPROVAL_MODES.find(({ id }) => id === mode) ?? APPROVAL_MODES[1]!;

/** How much the bot may do without asking. It stays as it is while somebody writes. */
export const ApprovalModeMenu = memo(function ApprovalModeMenu({ bot }: { bot: BotWithSandbox }) {
  const t = useT();
  const { value: mode, choose } = useBotSetting(bot, 'approvalMode');
  const { label, Icon, warns } = approvalModeEntry(mode);

  return (
    <Dropdown>
      <IconButton
        label={t('composer.approval.label', { mode: t(label) })}
        tooltip={t(label)}
        placement="top"
        data-approval-mode={mode}
        className={`rounded-full ${warns ? 'text-warning-soft-foreground' : 'text-muted'}`}
      >
        <Icon aria-hidden />
      </IconButton>
      <Dropdown.Popover placement="top start" className="tovrane-bot-context w-85">
        <p aria-hidden className="px-3 pt-2 pb-1 text-xs text-muted">
          {t('composer.approval.question')}
        </p>
        <Dropdown.Menu
          aria-label={t('composer.approval.question')}
          selectionMode="single"
          disallowEmptySelection
          selectedKeys={[mode]}
          onAction={(id) => id !== mode && void choose(id as ApprovalMode)}
        >
          {APPROVAL_MODES.map((entry) => (
            <Dropdown.Item
              key={entry.id}
              id={entry.id}
              textValue={t(entry.label)}
              className="min-h-0 items-start py-2"
            >
              <entry.Icon
                aria-hidden
                className={`mt-0.5 size-4 shrink-0 ${entry.warns ? 'text-warning-soft-foreground' : 'text-muted'}`}
              />
              <span className="min-w-0 flex-1">
                <span
                  className={`block text-sm font-medium ${entry.warns ? 'text-warning-soft-foreground' : ''}`}
                >
                  {t(entry.label)}
                </span>
                <span className="block text-xs text-muted">{t(entry.description)}</span>
              </span>
              <Dropdown.ItemIndicator />
            </Dropdown.Item>
          ))}
        </Dropdown.Menu>
        <p className="border-t border-separator px-3 py-2 text-xs text-muted">
          {t('composer.approval.applies')}
        </p>
      </Dropdown.Popover>
    </Dropdown>
  );
});
