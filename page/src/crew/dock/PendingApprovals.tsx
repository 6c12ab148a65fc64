import { Popover } from '@heroui/react';
import { Button } from 'react-aria-components/Button';
import { useState } from 'react';
import { BotAvatar } from '../../avatar/BotAvatar';
import type { CrewRow } from '../model/crewRow';
import { useT } from '../../text/translation';

interface PendingApprovalsProps {
  /** At least one. */
  bots: readonly CrewRow[];
  onSelectBot(botId: string): void;
}

/** Leads to the bot that waits for the person, by way of a list when there are several. */
export function PendingApprovals({ bots, onSelectBot }: PendingApprovalsProps) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  const chip = {
    excludeFromTabOrder: true,
    'aria-label': t('sidebar.needsYouLabel', { count: bots.length }),
    className: 'tovrane-crew-needs-you',
  };
  if (bots.length === 1) {
    return (
      <Button {...chip} onPress={() => onSelectBot(bots[0]!.id)}>
        <span className="tovrane-crew-needs-you-text">{t('sidebar.needsYou')}</span>
        <span className="tovrane-crew-needs-you-count">1</span>
      </Button>
    );
  }
  return (
    <Popover isOpen={isOpen} onOpenChange={setOpen}>
      <Button {...chip}>
        <span className="tovrane-crew-needs-you-text">{t('sidebar.needsYou')} </span>
        <span className="tabular-nums">{bots.length}</span>
      </Button>
      <Popover.Content placement="bottom start" className="w-64">
        <Popover.Dialog>
          <Popover.Heading className="px-2 pb-1 text-sm font-semibold">
            {t('sidebar.needsYouPopover')}
          </Popover.Heading>
          {bots.map(({ id, bot }) => (
            <Button
              key={id}
              className="tovrane-crew-waiting"
              onPress={() => {
                setOpen(false);
                onSelectBot(id);
              }}
            >
              <BotAvatar bot={bot} />
              <span className="min-w-0">
                <span className="block truncate font-medium">{bot.name}</span>
                <span className="block text-xs text-muted">{t('sidebar.needsYouWaiting')}</span>
              </span>
            </Button>
          ))}
        </Popover.Dialog>
      </Popover.Content>
    </Popover>
  );
}
