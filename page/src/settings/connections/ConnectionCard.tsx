/*
 * Shows one connection as a card: a header with its state, switch and menu, and a body with
 * address, key and models that opens below. Requests from the card and its parts go through the
 * one changes object, so they share a busy state and a failure line at the foot of the card. The
 * card keeps just the view state, meaning what is expanded, renamed or edited. What it shows of
 * the connection comes from the props and changes when those do.
 */
import { Button, Chip } from '@heroui/react';
import type { ProviderConnectionWithModels } from '@tovrane/shared/providers';
import { ChevronRight } from 'lucide-react';
import { useId, useState } from 'react';
import {
  clearProviderCredential,
  deleteProviderConnection,
  updateProviderConnection,
} from '../../api/providers';
import { FailureLine } from '../../kit/FailureLine';
import { Switch } from '../../kit/Switch';
import { useHasBeen } from '../../store/useHasBeen';
import { useT } from '../../text/translation';
import { ConnectionAddress } from './ConnectionAddress';
import { ConnectionKey } from './ConnectionKey';
import { ConnectionMenu } from './ConnectionMenu';
import { ConnectionModels } from './ConnectionModels';
import { ConnectionName } from './ConnectionName';
import { CONNECTION_STATES, providerLabel } from './connectionTexts';
import { HintChip } from './HintChip';
import type { ConnectionChanges } from './useConnectionChanges';

interface ConnectionCardProps {
  connection: ProviderConnectionWithModels;
  changes: ConnectionChanges;
}

/** One account at a provider. */
export function ConnectionCard({ connection, changes }: ConnectionCardProps) {
  const t = useT();
  // Links the header button to the body for assistive technology. The link is set only once the
  // body has been rendered, as it would otherwise point to an element that does not exist.
  const bodyId = useId();
  const [isExpanded, setExpanded] = useState(false);
  // Unlike isExpanded, this does not go back to false on collapse. The body is thus built at the
  // first opening and only hidden afterwards.
  const wasExpanded = useHasBeen(isExpanded);
  // Renaming swaps the whole header for the name form, so the switch, the menu and the expand
  // button are gone until it closes. An open body stays below it.
  const [isRenaming, setRenaming] = useState(false);
  // Held here and not in ConnectionKey, because the menu in the header must be able to open the
  // key form too.
  const [isKeyEdited, setKeyEdited] = useState(false);
  const { id, kind, name, state, hasCredential } = connection;
  const { badge, line, color } = CONNECTION_STATES[state];
  const { change } = changes;
  // The second argument says whether the switch may be used at all: a connection that still needs
  // a key cannot be turned on or off. While its own change runs, the switch is read-only.
  const { isPending: isSwitching, isDisabled: isSwitchDisabled } = changes.stateOf(
    'switch',
    state !== 'NEEDS_CREDENTIAL',
  );
  // For these kinds the body shows a line about the speech key in place of the model list.
  const isVoice = kind === 'elevenlabs' || kind === 'fish';

  // The switch is on only when the state in the props is ACTIVE. Pressing it asks for ACTIVE or
  // DISABLED but moves nothing locally, so a refused change leaves it where it was. Clearing the
  // key and removing the connection share the name 'menu'.
  return (
    <article
      aria-label={name}
      className="tovrane-settings-surface rounded-[22px] bg-surface shadow-surface"
    >
      {isRenaming ? (
        <ConnectionName
          connection={connection}
          changes={changes}
          onClose={() => setRenaming(false)}
        />
      ) : (
        <header className="flex min-h-13 items-center gap-2 p-2 pe-3">
          <Button
            variant="ghost"
            aria-label={t('settings.connection.details', { name })}
            aria-expanded={isExpanded}
            aria-controls={wasExpanded ? bodyId : undefined}
            isDisabled={changes.isBusy}
            onPress={() => setExpanded(!isExpanded)}
            className="min-w-0 justify-start gap-2 rounded-xl px-2"
          >
            <ChevronRight
              aria-hidden
              className={`size-4 shrink-0 text-muted transition-transform duration-150 motion-reduce:transition-none ${isExpanded ? 'rotate-90' : 'rtl:-scale-x-100'}`}
            />
            <span dir="auto" className="truncate">
              {name}
            </span>
          </Button>
          <Chip size="sm" variant="secondary" className="shrink-0 max-sm:hidden">
            {providerLabel(kind, t)}
          </Chip>
          <div className="ms-auto flex shrink-0 items-center gap-2">
            <HintChip label={t(badge)} hint={t(line)} color={color} />
            <Switch
              aria-label={t('settings.connection.enabled', { name })}
              isSelected={state === 'ACTIVE'}
              isReadOnly={isSwitching}
              isDisabled={isSwitchDisabled}
              onChange={(isOn) =>
                void change(
                  'switch',
                  t(isOn ? 'settings.action.enable' : 'settings.action.disable'),
                  (client) =>
                    updateProviderConnection(client, id, { state: isOn ? 'ACTIVE' : 'DISABLED' }),
                )
              }
            />
            <ConnectionMenu
              name={name}
              hasCredential={hasCredential}
              onRename={() => setRenaming(true)}
              onSetKey={() => {
                // The key form is inside the body, so setting the edit flag alone would open it
                // out of sight in a collapsed card. Both updates land in one render.
                setExpanded(true);
                setKeyEdited(true);
              }}
              onClearKey={() =>
                void change('menu', t('settings.action.removeKey'), (client) =>
                  clearProviderCredential(client, id),
                )
              }
              onRemove={() =>
                void change('menu', t('settings.action.removeConnection'), (client) =>
                  deleteProviderConnection(client, id),
                )
              }
            />
          </div>
        </header>
      )}
      {wasExpanded && (
        // Kept while it is collapsed, with all that is typed in it.
        <div
          id={bodyId}
          hidden={!isExpanded}
          className="flex flex-col gap-4 border-t border-separator p-4 *:not-first:border-t *:not-first:border-separator *:not-first:pt-4"
        >
          {kind === 'custom' && <ConnectionAddress connection={connection} changes={changes} />}
          <ConnectionKey
            connection={connection}
            changes={changes}
            isEditing={isKeyEdited}
            onEditingChange={setKeyEdited}
          />
          {isVoice ? (
            <p className="text-sm text-muted">{t('settings.connection.speechKey')}</p>
          ) : (
            <ConnectionModels connection={connection} changes={changes} />
          )}
        </div>
      )}
      {changes.problem && (
        <div className="px-4 pb-4">
          <FailureLine text={changes.problem} />
        </div>
      )}
    </article>
  );
}
