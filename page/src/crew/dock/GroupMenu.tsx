/*
 * Offers to edit, move or delete a group from a context menu. The choice is looked up by its
 * line's id and handed to the given actions together with the group; the menu itself changes
 * nothing. The order of `groups` decides which moves are possible.
 */
import type { BotGroup } from '@tovrane/shared/models';
import { ArrowDown, ArrowUp, Pencil, Trash2 } from 'lucide-react';
import { ContextMenu } from '../../kit/ContextMenu';
import { useT } from '../../text/translation';
import { MenuLine } from './MenuLine';
import type { CrewGroupActions } from './sidebarActions';

interface GroupMenuProps {
  group: BotGroup;
  position: { x: number; y: number };
  isOpen: boolean;
  /** All of them, since an empty group has its place too. */
  groups: readonly BotGroup[];
  actions: CrewGroupActions;
  onClose(): void;
}

export function GroupMenu({ group, position, isOpen, groups, actions, onClose }: GroupMenuProps) {
  const t = useT();
  // Compares ids, not objects. Of the groups a, b and c, a cannot move up and c cannot move down;
  // a group that stands alone can do neither.
  const canMoveUp = groups[0]?.id !== group.id;
  const canMoveDown = groups.at(-1)?.id !== group.id;
  // The keys must match the line ids below. A move passes -1 for up and 1 for down.
  const choices: Record<string, () => void> = {
    edit: () => actions.edit(group),
    up: () => actions.move(group, -1),
    down: () => actions.move(group, 1),
    delete: () => actions.remove(group),
  };
  return (
    <ContextMenu anchorPoint={position} open={isOpen} onOpenChange={(open) => !open && onClose()}>
      <ContextMenu.Popover>
        <ContextMenu.Menu
          aria-label={t('bots.group.label', { name: group.name })}
          onAction={(item) => {
            // The menu closes before the action runs, and an id without an entry does nothing
            // more.
            onClose();
            choices[String(item)]?.();
          }}
        >
          <MenuLine id="edit" icon={Pencil} text={t('bots.groupMenu.editGroup')} />
          <MenuLine
            id="up"
            icon={ArrowUp}
            text={t('bots.groupMenu.moveUp')}
            isDisabled={!canMoveUp}
          />
          <MenuLine
            id="down"
            icon={ArrowDown}
            text={t('bots.groupMenu.moveDown')}
            isDisabled={!canMoveDown}
          />
          <ContextMenu.Separator />
          <MenuLine id="delete" icon={Trash2} text={t('bots.groupDialog.deleteGroup')} isDanger />
        </ContextMenu.Menu>
      </ContextMenu.Popover>
    </ContextMenu>
  );
}
