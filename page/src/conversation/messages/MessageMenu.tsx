import { Dropdown, Separator } from '@heroui/react';
import { Ellipsis, ListPlus, PackagePlus, Trash2 } from 'lucide-react';
import { useRef, useState } from 'react';
import { Popover } from 'react-aria-components/Popover';
import { useT } from '../../text/translation';
import { FooterButton } from './FooterButton';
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
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState(false);
  const changeOpen = (open: boolean) => {
    setOpen(open);
    onOpenChange(open);
  };
  return (
    <>
      <FooterButton
        ref={button}
        label={t('transcript.more')}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        data-message-menu
        onClick={() => changeOpen(true)}
      >
        <Ellipsis aria-hidden />
      </FooterButton>
      {isOpen && (
        <Popover
          triggerRef={button}
          isOpen
          onOpenChange={changeOpen}
          placement={placement}
          className="dropdown__popover min-w-50"
        >
          <Dropdown.Menu
            autoFocus="first"
            aria-label={t('transcript.more')}
            onAction={(action) => {
              changeOpen(false);
              onAction(action as MessageAction);
            }}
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
          </Dropdown.Menu>
        </Popover>
      )}
    </>
  );
}
