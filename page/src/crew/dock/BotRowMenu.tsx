/*
 * Builds the context menu of a bot's row and the question that comes before a deletion. A chosen
 * line's id is looked up in a table of callbacks, most of which pass the bot's id to the given
 * actions. Deleting differs: it only sets local state, which opens a dialog, and that dialog calls
 * `remove` or `hide` later.
 */
import type { BotGroup } from '@tovrane/shared/models';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { Copy, Eraser, EyeOff, Mail, Pencil, Pin, PinOff, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { ContextMenu } from '../../kit/ContextMenu';
import { lazyDialog } from '../../kit/lazyView';
import { useT } from '../../text/translation';
import { MenuLine } from './MenuLine';
import { MoveToGroupMenu } from './MoveToGroupMenu';
import type { CrewRowActions } from './sidebarActions';

/**
 * The second function gives `onClose` while there is a request and null when there is none.
 */
const DeleteBotDialog = lazyDialog(
  async () => (await import('./DeleteBotDialog')).DeleteBotDialog,
  ({ request, onClose }) => request && onClose,
);

interface BotRowMenuProps {
  bot: BotWithSandbox;
  position: { x: number; y: number };
  isOpen: boolean;
  groups: readonly BotGroup[];
  actions: CrewRowActions;
  onClose(): void;
}

/** What a right click on a bot offers. The main bot can be neither moved nor removed. */
export function BotRowMenu({ bot, position, isOpen, groups, actions, onClose }: BotRowMenuProps) {
  const t = useT();
  // Holds the bot as it was when delete was chosen, in the shape that the dialog takes as its
  // request. Null means that nothing is being asked.
  const [deleting, setDeleting] = useState<{ bot: BotWithSandbox } | null>(null);
  // For the main bot the menu leaves out pin, move, duplicate, hide and delete. Marking as unread,
  // editing and clearing the chat remain.
  const isMain = bot.kind === 'MAIN';

  // The keys must match the `id` of the menu lines below, since nothing else ties them together.
  const choices: Record<string, () => void> = {
    pin: () => actions.togglePin(bot.id),
    unread: () => actions.markUnread(bot.id),
    edit: () => actions.editProfile(bot.id),
    duplicate: () => actions.duplicate(bot.id),
    hide: () => actions.hide(bot.id),
    clear: () => actions.clearChat(bot.id),
    delete: () => setDeleting({ bot }),
  };
  // Closes the menu first and then acts. An id without an entry in the table only closes it.
  function choose(item: string) {
    onClose();
    choices[item]?.();
  }

  // The dialog is a sibling of the menu, not a child of its popover, so it does not go away with
  // the popover. This component itself must stay mounted after `isOpen` turns false, or the
  // pending question is lost with its state.
  return (
    <>
      <ContextMenu anchorPoint={position} open={isOpen} onOpenChange={(open) => !open && onClose()}>
        <ContextMenu.Popover>
          {isMain && (
            <p className="flex items-center gap-2 px-3.5 pt-2.5 text-xs text-muted">
              <Pin aria-hidden className="size-3.5 shrink-0" />
              {t('bots.alwaysPinned', { name: bot.name })}
            </p>
          )}
          <ContextMenu.Menu
            aria-label={t('bots.actionsFor', { name: bot.name })}
            onAction={(item) => choose(String(item))}
          >
            {!isMain && (
              <MenuLine
                id="pin"
                icon={bot.pinned ? PinOff : Pin}
                text={t(bot.pinned ? 'bots.botRowMenu.unpin' : 'bots.botRowMenu.pin')}
              />
            )}
            {!isMain && (
              <MoveToGroupMenu bot={bot} groups={groups} actions={actions} onClose={onClose} />
            )}
            <MenuLine id="unread" icon={Mail} text={t('bots.botRowMenu.markAsUnread')} />
            <ContextMenu.Separator />
            <MenuLine id="edit" icon={Pencil} text={t('bots.botRowMenu.editProfile')} />
            {!isMain && (
              <MenuLine id="duplicate" icon={Copy} text={t('bots.botRowMenu.duplicate')} />
            )}
            <ContextMenu.Separator />
            {!isMain && (
              <MenuLine id="hide" icon={EyeOff} text={t('bots.botRowMenu.hideFromSidebar')} />
            )}
            <MenuLine id="clear" icon={Eraser} text={t('bots.botRowMenu.clearChat')} />
            {!isMain && (
              <MenuLine id="delete" icon={Trash2} text={t('bots.botRowMenu.delete')} isDanger />
            )}
          </ContextMenu.Menu>
        </ContextMenu.Popover>
      </ContextMenu>
      <DeleteBotDialog
        request={deleting}
        onClose={() => setDeleting(null)}
        onHide={actions.hide}
        onDelete={actions.remove}
      />
    </>
  );
}
