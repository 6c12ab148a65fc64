/*
 * Switches between a line that tells whether a key is stored and a form that stores a new one. The
 * parent owns that switch through isEditing, and the form asks to be closed through
 * onEditingChange. A typed key lives only in the form's state and is dropped when the form closes.
 * Validation problems show here, while a failed request is reported through changes.
 */
import { Button, Input, Label, TextField } from '@heroui/react';
import type { ProviderConnectionWithModels } from '@tovrane/shared/providers';
import { useRef, useState, type FormEvent, type ReactNode } from 'react';
import { setProviderCredential } from '../../api/providers';
import { FailureLine } from '../../kit/FailureLine';
import { selectSecret } from '../../kit/selectSecret';
import { useLocale, useT } from '../../text/translation';
import { PaneForm } from '../PaneForm';
import { validateApiKey } from './connectionRules';
import { apiKeyStatusText } from './connectionTexts';
import { HintChip } from './HintChip';
import type { ConnectionChanges } from './useConnectionChanges';

interface ConnectionKeyProps {
  connection: ProviderConnectionWithModels;
  changes: ConnectionChanges;
  isEditing: boolean;
  onEditingChange(isEditing: boolean): void;
}

/** Whether a key is stored, and the way to store another. It never comes back to be shown. */
export function ConnectionKey(props: ConnectionKeyProps) {
  const t = useT();
  const locale = useLocale();
  const { connection, changes, isEditing, onEditingChange } = props;
  const { kind, hasCredential } = connection;
  // Built before the branch because both views use it: the form shows it each time, the status
  // line only while no key is stored.
  const credits = kind === 'anthropic' && (
    <p className="text-sm text-pretty text-muted">
      {t('settings.connection.anthropicCreditsHint')}
    </p>
  );
  if (isEditing) return <KeyForm {...props}>{credits}</KeyForm>;
  return (
    <div className="flex flex-col gap-2">
      <div className="flex flex-wrap items-center gap-2">
        <p className="text-sm">{apiKeyStatusText(connection, t, locale)}</p>
        <HintChip label={t('settings.connection.writeOnly')} hint={t('settings.key.writeOnly')} />
        <Button
          variant="secondary"
          size="sm"
          className="ms-auto"
          isDisabled={changes.isBusy}
          onPress={() => onEditingChange(true)}
        >
          {t(hasCredential ? 'settings.connection.replaceKey' : 'settings.connection.setKey')}
        </Button>
      </div>
      {!hasCredential && credits}
    </div>
  );
}

function KeyForm({
  connection: { id },
  changes,
  onEditingChange,
  children,
}: ConnectionKeyProps & { children: ReactNode }) {
  const t = useT();
  const [key, setKey] = useState('');
  const field = useRef<HTMLInputElement>(null);
  // Checked on every render, and so also for the empty field that is there at the start.
  const problem = validateApiKey(key, t);
  const close = () => onEditingChange(false);

  async function submit(event: FormEvent) {
    event.preventDefault();
    if (changes.isBusy || problem !== null) return;
    // Hidden as it is, a key that was refused would join the next one that is pasted.
    setKey('');
    // The key variable still holds the typed text here although the field was just emptied: setKey
    // affects the next render, while this function keeps the value of its own. Spaces around a
    // pasted key are cut off before it is sent.
    const isSaved = await changes.change('key', t('settings.action.saveKey'), (client) =>
      setProviderCredential(client, id, { apiKey: key.trim() }),
    );
    // A failed save keeps the form open and returns to the field, which is empty by now, so the
    // key has to be entered again.
    if (isSaved) close();
    else selectSecret(field.current);
  }
  // The problem line is silent during a change. The field has been emptied by then, so the text
  // would speak of the empty field and not of the key that is on its way.
  return (
    <PaneForm onSubmit={submit} onClose={close} className="flex flex-col gap-2">
      <TextField
        type="password"
        value={key}
        onChange={setKey}
        autoFocus
        autoComplete="off"
        fullWidth
      >
        <Label>{t('settings.connections.apiKey.label')}</Label>
        <div className="flex gap-2">
          <Input
            ref={field}
            dir="ltr"
            className="min-w-0 flex-1"
            placeholder={t('settings.connections.apiKey.placeholder')}
          />
          <Button type="submit" {...changes.stateOf('key', problem === null)}>
            {t('settings.connection.saveKey')}
          </Button>
          <Button variant="ghost" onPress={close}>
            {t('settings.cancel')}
          </Button>
        </div>
      </TextField>
      <p className="text-sm text-pretty text-muted">{t('settings.key.writeOnly')}</p>
      {children}
      <FailureLine text={changes.isBusy ? null : problem} />
    </PaneForm>
  );
}
