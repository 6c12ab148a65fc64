import { Button, Input, TextField } from '@heroui/react';
import type { ProviderConnectionWithModels } from '@tovrane/shared/providers';
import { useState, type FormEvent } from 'react';
import { updateProviderConnection } from '../../api/providers';
import { useT } from '../../text/translation';
import { PaneForm } from '../PaneForm';
import type { ConnectionChanges } from './useConnectionChanges';

interface ConnectionNameProps {
  connection: ProviderConnectionWithModels;
  changes: ConnectionChanges;
  onClose(): void;
}

export function ConnectionName({
  connection: { id, name },
  changes,
  onClose,
}: ConnectionNameProps) {
  const t = useT();
  const [typed, setTyped] = useState(name);
  const next = typed.trim();
  const canSave = next !== '' && next !== name;

  async function submit(event: FormEvent) {
    event.preventDefault();
    if (changes.isBusy || !canSave) return;
    const isSaved = await changes.change('name', t('settings.action.rename'), (client) =>
      updateProviderConnection(client, id, { name: next }),
    );
    if (isSaved) onClose();
  }
  return (
    <PaneForm onSubmit={submit} onClose={onClose} className="flex items-center gap-2 p-2 ps-3">
      <TextField
        aria-label={t('settings.connection.nameLabel')}
        value={typed}
        onChange={setTyped}
        autoFocus
        autoComplete="off"
        className="min-w-0 flex-1"
      >
        <Input dir="auto" />
      </TextField>
      <Button type="submit" {...changes.stateOf('name', canSave)}>
        {t('settings.general.save')}
      </Button>
      <Button variant="ghost" onPress={onClose}>
        {t('settings.cancel')}
      </Button>
    </PaneForm>
  );
}
