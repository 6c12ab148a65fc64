import { Dropdown, Label } from '@heroui/react';
import { Ellipsis, KeyRound, Pencil, Trash2, Unplug } from 'lucide-react';
import { IconButton } from '../../kit/IconButton';
import { useT } from '../../text/translation';

interface ConnectionMenuProps {
  name: string;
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
  const label = t('settings.connection.options', { name });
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
      variant: 'danger' as const,
    },
  ];
  return (
    <Dropdown>
      <IconButton label={label}>
        <Ellipsis aria-hidden />
      </IconButton>
      <Dropdown.Popover placement="bottom end">
        <Dropdown.Menu aria-label={label}>
          {items.map(({ label, Icon, run, variant, isDisabled }) => (
            <Dropdown.Item
              key={label}
              textValue={label}
              variant={variant}
              isDisabled={isDisabled}
              onAction={run}
            >
              <Icon
                aria-hidden
                className={`size-4 shrink-0 ${variant === 'danger' ? 'text-danger' : 'text-muted'}`}
              />
              <Label>{label}</Label>
            </Dropdown.Item>
          ))}
        </Dropdown.Menu>
      </Dropdown.Popover>
    </Dropdown>
  );
}
