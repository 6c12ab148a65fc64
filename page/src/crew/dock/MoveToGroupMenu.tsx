import type { BotGroup } from '@tovrane/shared/models';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { Check, Folder, FolderInput, FolderPlus } from 'lucide-react';
import { useState } from 'react';
import { ContextMenu } from '../../kit/ContextMenu';
import { useT } from '../../text/translation';
import { MenuLine } from './MenuLine';
import type { CrewRowActions } from './sidebarActions';

interface MoveToGroupMenuProps {
  bot: BotWithSandbox;
  groups: readonly BotGroup[];
  actions: CrewRowActions;
  onClose(): void;
}

const UNASSIGNED = '__unassigned__';
const NEW_GROUP = '__new__';

/** The "Move to" line of a bot's menu, with the groups behind it. */
export function MoveToGroupMenu(props: MoveToGroupMenuProps) {
  const t = useT();
  return (
    <ContextMenu.SubmenuTrigger>
      <ContextMenu.Item id="move" textValue={t('bots.botRowMenu.moveTo')}>
        <FolderInput aria-hidden className="size-4 shrink-0 text-muted" />
        {t('bots.botRowMenu.moveTo')}
        <ContextMenu.SubmenuIndicator />
      </ContextMenu.Item>
      <ContextMenu.Popover>
        <PlacesMenu {...props} />
      </ContextMenu.Popover>
    </ContextMenu.SubmenuTrigger>
  );
}

function PlacesMenu({ bot, groups, actions, onClose }: MoveToGroupMenuProps) {
  const t = useT();
  // A group that comes or goes while it is open would put another line under the pointer.
  const [listed] = useState(groups);

  function move(item: string) {
    onClose();
    if (item === NEW_GROUP) return actions.newGroupFor(bot.id);
    const groupId = item === UNASSIGNED ? null : item;
    if (groupId !== bot.groupId) actions.moveToGroup(bot.id, groupId);
  }

  return (
    <ContextMenu.Menu
      aria-label={t('bots.moveTo', { name: bot.name })}
      onAction={(item) => move(String(item))}
    >
      {listed.map(({ id, name }) => (
        <PlaceLine key={id} id={id} text={name} isCurrent={id === bot.groupId} />
      ))}
      <PlaceLine
        id={UNASSIGNED}
        text={t('bots.botRowMenu.unassigned')}
        isCurrent={bot.groupId === null}
      />
      <ContextMenu.Separator />
      <MenuLine id={NEW_GROUP} icon={FolderPlus} text={t('bots.botRowMenu.newGroup')} />
    </ContextMenu.Menu>
  );
}

const PlaceLine = ({ isCurrent, ...line }: { id: string; text: string; isCurrent: boolean }) => (
  <MenuLine {...line} icon={isCurrent ? Check : Folder} isChecked={isCurrent} />
);
