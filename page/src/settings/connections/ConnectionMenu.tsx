/*
 * Lists the actions for one connection in a dropdown and calls the matching callback when one is
 * chosen. It sends no request and keeps no state of its own; the card decides what each action
 * does.
 */
import { Dropdown } from '@heroui/react';
import { Ellipsis, KeyRound, Pencil, Trash2, Unplug } from 'lucide-react';
import { IconButton } from '../../kit/IconButton';
import { useT } from '../../text/translation';

interface ConnectionMenuProps {
  name: string;
  /**
   * Words the key item as replacing or setting a key, and disables clearing when there is none.
   */
  hasCredential: boolean;
  onRename(): void;
  onSetKey(): void;
  onClearKey(): void;
  onRemove(): void;
}

export function ConnectionMenu({
  name,
  hasCredential,
  onRename,
  onSetKey,
  onClearKey,
  onRemove,
}: ConnectionMenuProps) {
  const t = useT();
  // Names both the trigger and the menu, with the connection's name in it so that several cards
  // can be told apart.
  const label = t('settings.connection.options', { name });
  // The translated label is also the React key of an item, so two items must not read the same.
  // The danger flag changes only the colour.
  const items = [
    { label: t('settings.connection.menu.rename'), Icon: Pencil, run: onRename },
    {
      label: t(hasCredential ? 'settings.connection.replaceKey' : 'settings.connection.setKey'),
      Icon: KeyRound,
      run: onSetKey,
    },
    {
      label: t('settings.connection.menu.clearKey'),
      Icon: Unplug,
      run: onClearKey,
      isDisabled: !hasCredential,
    },
    {
      label: t('settings.connection.menu.remove'),
      Icon: Trash2,
      run: onRemove,
      isDanger: true,
    },
  ];
  return (
    <Dropdown>
      <IconButton label={label}>
        <Ellipsis aria-hidden />
      </IconButton>
      <Dropdown.Popover placement="bottom end">
        <Dropdown.Menu aria-label={label}>
          {items.map(({ label, Icon, run, isDanger, isDisabled }) => (
            <Dropdown.Item key={label} textValue={label} isDisabled={isDisabled} onAction={run}>
              <Icon
                aria-hidden
                className={`size-4 shrink-0 ${isDanger ? 'text-danger' : 'text-muted'}`}
              />
              <span className={isDanger ? 'text-danger' : undefined}>{label}</span>
            </Dropdown.Item>
          ))}
        </Dropdown.Menu>
      </Dropdown.Popover>
    </Dropdown>
  );
}
