import { Dropdown, Separator } from '@heroui/react';
import { Ellipsis, ListPlus, PackagePlus, Trash2 } from 'lucide-react';
import { IconButton } from '../../kit/IconButton';
import { useT } from '../../text/translation';
import type { MessageAction } from './MessageContext';

interface MessageMenuProps {
  placement: 'bottom start' | 'bottom end';
  onAction(action: MessageAction): void;
  onOpenChange(isOpen: boolean): void;
}

/** What else can become of a message. */
export function MessageMenu({ placement, onAction, onOpenChange }: MessageMenuProps) {
  const t = useT();
  return (
    <Dropdown onOpenChange={onOpenChange}>
      <IconButton label={t('transcript.more')} data-message-menu className="size-6 text-muted">
        <Ellipsis aria-hidden className="size-3.5" />
      </IconButton>
      <Dropdown.Popover placement={placement} className="min-w-50">
        <Dropdown.Menu
          aria-label={t('transcript.more')}
          onAction={(action) => onAction(action as MessageAction)}
        >
          <Dropdown.Item id="task" textValue={t('transcript.createTask')}>
            <ListPlus aria-hidden className="size-4 text-muted" />
            {t('transcript.createTask')}
          </Dropdown.Item>
          <Dropdown.Item id="deliverable" textValue={t('transcript.saveDeliverable')}>
            <PackagePlus aria-hidden className="size-4 text-muted" />
            {t('transcript.saveDeliverable')}
          </Dropdown.Item>
          <Separator />
          <Dropdown.Item id="delete" variant="danger" textValue={t('transcript.deleteMessage')}>
            <Trash2 aria-hidden className="size-4" />
            {t('transcript.deleteMessage')}
          </Dropdown.Item>
        </Dropdown.Menu>
      </Dropdown.Popover>
    </Dropdown>
  );
}
