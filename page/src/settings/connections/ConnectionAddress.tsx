/*
 * Edits the stored address of a connection and sends it when it differs from the one that is
 * stored. The text is local, while the comparison uses the connection from the props, so saving
 * becomes unavailable again once the new address arrives there.
 */
import { Button, Description, Input, Label, TextField } from '@heroui/react';
import type { ProviderConnectionWithModels } from '@tovrane/shared/providers';
import { useState, type FormEvent } from 'react';
import { updateProviderConnection } from '../../api/providers';
import { useT } from '../../text/translation';
import type { ConnectionChanges } from './useConnectionChanges';

export const EXAMPLE_ENDPOINT = 'https://models.example.com/v1';

interface ConnectionAddressProps {
  connection: ProviderConnectionWithModels;
  changes: ConnectionChanges;
}

/** Where a provider of the person's own is. The orchestrator decides whether it will do. */
export function ConnectionAddress({
  connection: { id, endpoint },
  changes,
}: ConnectionAddressProps) {
  const t = useT();
  // Read on mount only. A later address from outside does not overwrite what is being typed.
  const [typed, setTyped] = useState(endpoint ?? '');
  const next = typed.trim();
  // A missing address counts as empty text, and spaces at the ends do not count as a change.
  // Emptying a stored address does count, and sends an empty string.
  const isChanged = next !== (endpoint ?? '');

  function submit(event: FormEvent) {
    event.preventDefault();
    if (changes.isBusy || !isChanged) return;
    void changes.change('address', t('settings.action.saveUrl'), (client) =>
      updateProviderConnection(client, id, { endpoint: next }),
    );
  }
  return (
    <form noValidate onSubmit={submit}>
      <TextField type="url" value={typed} onChange={setTyped} autoComplete="off" fullWidth>
        <Label>{t('settings.connections.baseUrl.label')}</Label>
        <div className="flex gap-2">
          <Input
            dir="ltr"
            spellCheck={false}
            className="min-w-0 flex-1"
            placeholder={EXAMPLE_ENDPOINT}
          />
          <Button type="submit" variant="secondary" {...changes.stateOf('address', isChanged)}>
            {t('settings.general.save')}
          </Button>
        </div>
        <Description>{t('settings.connection.endpointHint')}</Description>
      </TextField>
    </form>
  );
}
