/*
 * Offers a button that opens a form for connecting a provider account, and creates the connection
 * on submit. The form's draft lives in ConnectionFields, while the request, its busy state and its
 * failure text belong to the changes object passed in from above. A draft goes through
 * validateConnectionDraft on each render and through connectionBody when it is sent. Success
 * closes the form; failure leaves it open with the draft intact.
 */
import { Button, Input, TextField } from '@heroui/react';
import type { ProviderConnectionWithModels } from '@tovrane/shared/providers';
import type { VoiceProvider } from '@tovrane/shared/rest';
import { Plus } from 'lucide-react';
import { useRef, useState, type FormEvent } from 'react';
import { createProviderConnection } from '../../api/providers';
import { FailureLine } from '../../kit/FailureLine';
import { selectSecret } from '../../kit/selectSecret';
import { SettingsRow } from '../../kit/SettingsRow';
import { SettingsSection } from '../../kit/SettingsSection';
import { useT } from '../../text/translation';
import { PaneForm } from '../PaneForm';
import { EXAMPLE_ENDPOINT } from './ConnectionAddress';
import {
  connectionBody,
  EMPTY_CONNECTION_FORM,
  providerChoices,
  validateConnectionDraft,
  type ConnectionForm,
} from './connectionRules';
import { providerLabel } from './connectionTexts';
import type { ConnectionChanges } from './useConnectionChanges';

interface AddConnectionProps {
  /**
   * Used to work out which provider kinds are already connected, so it should be the whole list
   * and not a filtered one.
   */
  connections: readonly ProviderConnectionWithModels[];
  /** The speech provider that the account may have a key for. Null until it is known. */
  voiceProvider: VoiceProvider | null;
  /**
   * The busy state may come from a change begun elsewhere with the same object, which is why the
   * opening button is disabled by it too.
   */
  changes: ConnectionChanges;
}

export function AddConnection(props: AddConnectionProps) {
  const t = useT();
  // The fields are mounted only while this is true. Closing the form therefore throws the draft
  // away, the typed key included, and opening it again starts from the empty form.
  const [isOpen, setOpen] = useState(false);
  // The failure line stands outside the form, so it can be seen whether the form is open or
  // closed.
  return (
    <div>
      {isOpen ? (
        <ConnectionFields {...props} onClose={() => setOpen(false)} />
      ) : (
        <Button variant="secondary" isDisabled={props.changes.isBusy} onPress={() => setOpen(true)}>
          <Plus aria-hidden />
          {t('settings.connections.add.title')}
        </Button>
      )}
      <FailureLine text={props.changes.problem} />
    </div>
  );
}

function ConnectionFields({
  connections,
  voiceProvider,
  changes,
  onClose,
}: AddConnectionProps & { onClose(): void }) {
  const t = useT();
  const [form, setForm] = useState(EMPTY_CONNECTION_FORM);
  const key = useRef<HTMLInputElement>(null);
  // Merges into the form of the current render. Two calls within one handler would both start from
  // the same old form and the second would undo the first, so fields that change together belong
  // in one call.
  const set = (changes: Partial<ConnectionForm>) => setForm({ ...form, ...changes });
  // Null when the draft can be sent. Otherwise it is the text shown above the buttons, and it also
  // keeps the submit button from being available.
  const problem = validateConnectionDraft(form, t);
  const choices = providerChoices(connections, voiceProvider);
  // Buttons of connected kinds are disabled, yet the selected kind can be one of them: the form
  // starts with a kind that nobody pressed, and a selected one may become connected later. The
  // note under the buttons then explains it.
  const isConnected = choices.some((choice) => choice.kind === form.kind && choice.isConnected);

  async function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    // The same conditions are checked here as well as on the button, so a submit event that comes
    // by another way sends nothing during a change or with an incomplete draft.
    if (changes.isBusy || problem !== null) return;
    // The name 'add' has to match the one given to stateOf on the submit button, since that is how
    // the button follows this change.
    const isAdded = await changes.change('add', t('settings.action.addConnection'), (client) =>
      createProviderConnection(client, connectionBody(form)),
    );
    // The key field shows no readable text, so after a failure its content is selected for the
    // next paste to replace it. With no key typed, there is nothing to select and the focus is
    // left alone.
    if (isAdded) onClose();
    else if (form.apiKey) selectSecret(key.current);
  }
  // The address field is shown only for the custom kind, but its text stays in the draft when
  // another kind is picked. Going from custom to another kind and back brings the typed address
  // back, and connectionBody receives it in either case.
  return (
    <PaneForm onSubmit={submit} onClose={onClose}>
      <SettingsSection title={t('settings.connections.add.title')}>
        <SettingsRow
          stacked
          label={t('settings.connections.provider.label')}
          description={t('settings.connections.provider.description')}
          control={
            <div>
              <div
                role="group"
                aria-label={t('settings.connections.provider.label')}
                className="flex flex-wrap gap-2"
              >
                {choices.map(({ kind, isConnected }) => (
                  <Button
                    key={kind}
                    size="sm"
                    variant={kind === form.kind ? 'primary' : 'secondary'}
                    aria-pressed={kind === form.kind}
                    isDisabled={changes.isBusy || isConnected}
                    onPress={() => set({ kind })}
                  >
                    {providerLabel(kind, t)}
                  </Button>
                ))}
              </div>
              {isConnected && (
                <p className="mt-2 text-sm text-muted">
                  {t('settings.connections.blocked', {
                    provider: providerLabel(form.kind, t),
                    reason: t('settings.provider.alreadyConnected'),
                  })}
                </p>
              )}
            </div>
          }
        />
        <SettingsRow
          stacked
          label={t('settings.connections.name.label')}
          htmlFor="settings-connection-name"
          control={
            <TextField
              id="settings-connection-name"
              aria-label={t('settings.connections.name.label')}
              value={form.name}
              onChange={(name) => set({ name })}
              autoFocus
              autoComplete="off"
              fullWidth
            >
              <Input placeholder={t('settings.connections.name.placeholder')} />
            </TextField>
          }
        />
        {form.kind === 'custom' && (
          <SettingsRow
            stacked
            label={t('settings.connections.baseUrl.label')}
            description={t('settings.connections.baseUrl.description')}
            htmlFor="settings-connection-url"
            control={
              <TextField
                id="settings-connection-url"
                aria-label={t('settings.connections.baseUrl.label')}
                type="url"
                value={form.endpoint}
                onChange={(endpoint) => set({ endpoint })}
                autoComplete="off"
                fullWidth
              >
                <Input dir="ltr" spellCheck={false} placeholder={EXAMPLE_ENDPOINT} />
              </TextField>
            }
          />
        )}
        <SettingsRow
          stacked
          label={t('settings.connections.apiKey.label')}
          description={
            <>
              {t('settings.connections.apiKey.description')}
              {form.kind === 'anthropic' && (
                <span className="mt-1 block">{t('settings.connection.anthropicCreditsHint')}</span>
              )}
            </>
          }
          htmlFor="settings-connection-key"
          control={
            <TextField
              id="settings-connection-key"
              aria-label={t('settings.connections.apiKey.label')}
              type="password"
              value={form.apiKey}
              onChange={(apiKey) => set({ apiKey })}
              autoComplete="off"
              fullWidth
            >
              <Input
                ref={key}
                dir="ltr"
                placeholder={t('settings.connections.apiKey.placeholder')}
              />
            </TextField>
          }
        />
        <div className="p-4">
          {problem !== null && <p className="mb-3 text-sm text-danger">{problem}</p>}
          <div className="flex gap-2">
            <Button type="submit" size="sm" {...changes.stateOf('add', problem === null)}>
              {t('settings.connections.add')}
            </Button>
            <Button variant="ghost" size="sm" onPress={onClose}>
              {t('settings.cancel')}
            </Button>
          </div>
        </div>
      </SettingsSection>
    </PaneForm>
  );
}
