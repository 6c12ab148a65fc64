import { Dropdown, Separator } from '@heroui/react';
import { Ellipsis, ListPlus, PackagePlus, Trash2 } from 'lucide-react';
import { PlainMenu } from '../../kit/PlainMenu';
import { useT } from '../../text/translation';
import type { MessageAction } from './MessageContext';

interface MessageMenuProps {
  placement: 'bottom start' | 'bottom end';
  onAction(action: MessageAction): void;
  onOpenChange(isOpen: boolean): void;
}

const ENTRIES = [
  { id: 'task', text: 'transcript.createTask', Icon: ListPlus },
  { id: 'deliverable', text: 'transcript.saveDeliverable', Icon: PackagePlus },
] as const;

/** What else can become of a message. */
export function MessageMenu({ placement, onAction, onOpenChange }: MessageMenuProps) {
  const t = useT();
  return (
    <PlainMenu
      label={t('transcript.more')}
      icon={<Ellipsis aria-hidden />}
      data-message-menu
      placement={placement}
      onAction={(action) => onAction(action as MessageAction)}
      onOpenChange={onOpenChange}
    >
      {ENTRIES.map(({ id, text, Icon }) => (
        <Dropdown.Item key={id} id={id} textValue={t(text)}>
          <Icon aria-hidden className="size-4 text-muted" />
          {t(text)}
        </Dropdown.Item>
      ))}
      <Separator />
      <Dropdown.Item id="delete" textValue={t('transcript.deleteMessage')}>
        <Trash2 aria-hidden className="size-4 text-danger" />
        <span className="text-danger">{t('transcript.deleteMessage')}</span>
      </Dropdown.Item>
    </PlainMenu>
  );
}
