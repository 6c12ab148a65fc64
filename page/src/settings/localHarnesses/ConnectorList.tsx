import { Button } from '@heroui/react';
import { FolderPlus, FolderGit2 } from 'lucide-react';
import { useState } from 'react';
import { localConnectorBridgeClient } from '../../bridge/bridgeClients';
import { EmptyState } from '../../kit/EmptyState';
import { SettingsSection } from '../../kit/SettingsSection';
import { usePressed } from '../../kit/usePressed';
import { useT } from '../../text/translation';
import { ConnectorNameForm } from './ConnectorNameForm';
import { ConnectorRow } from './ConnectorRow';
import type { LocalFolders, LocalFoldersView } from './createLocalFolders';
import { PairFolderForm, type ReportTerms } from './PairFolderForm';

type OpenForm = { kind: 'folder'; directory: string; name: string } | { kind: 'otherMachine' };

interface ConnectorListProps {
  connectors: NonNullable<LocalFoldersView['connectors']>;
  view: LocalFoldersView;
  folders: LocalFolders;
}

/** The folders that are lent, and the ways to lend another. */
export function ConnectorList({ connectors, view, folders }: ConnectorListProps) {
  const t = useT();
  const [confirmingId, setConfirmingId] = useState<string | null>(null);
  const [form, setForm] = useState<OpenForm | null>(null);
  const [terms, setTerms] = useState<ReportTerms>({ reportMode: 'summary', confirmInApp: true });
  const { managed, connecting, harnesses } = view;
  const pressed = usePressed();
  const isDesktop = localConnectorBridgeClient.isSupported();
  const close = () => setForm(null);

  async function pickFolder() {
    if (!isDesktop) return setForm({ kind: 'otherMachine' });
    const picked = await localConnectorBridgeClient.pickFolder();
    if (picked.status === 'selected') {
      setForm({ kind: 'folder', directory: picked.directory, name: picked.name });
    }
  }

  const buttons = form === null && (
    <>
      <Button
        size="sm"
        isDisabled={harnesses !== null && !harnesses.some(({ available }) => available)}
        onPress={() => void pickFolder()}
      >
        <FolderPlus aria-hidden />
        {t('settings.localHarnesses.connectAction')}
      </Button>
      {isDesktop && (
        <Button variant="ghost" size="sm" onPress={() => setForm({ kind: 'otherMachine' })}>
          {t('settings.localHarnesses.connectAnotherMachine')}
        </Button>
      )}
    </>
  );

  return (
    <SettingsSection title={t('settings.localHarnesses.listTitle')}>
      {connectors.length === 0 && (
        <EmptyState>
          <EmptyState.Header>
            <EmptyState.Media variant="icon">
              <FolderGit2 aria-hidden />
            </EmptyState.Media>
            <EmptyState.Title>{t('settings.localHarnesses.emptyTitle')}</EmptyState.Title>
            <EmptyState.Description>
              {t('settings.localHarnesses.emptyBody')}
            </EmptyState.Description>
          </EmptyState.Header>
          {buttons && <EmptyState.Content className="flex-col">{buttons}</EmptyState.Content>}
        </EmptyState>
      )}
      {connectors.map((connector) => (
        <ConnectorRow
          key={connector.id}
          connector={connector}
          managed={managed.find(({ connectorId }) => connectorId === connector.id)}
          isConnecting={connecting.includes(connector.id)}
          isConfirming={confirmingId === connector.id}
          onConfirmingChange={(isConfirming) => setConfirmingId(isConfirming ? connector.id : null)}
          folders={folders}
        />
      ))}
      {connectors.length > 0 && buttons && (
        <div className="flex flex-wrap gap-2 p-4">{buttons}</div>
      )}
      {form?.kind === 'folder' && (
        <PairFolderForm
          folder={form}
          terms={terms}
          pressed={pressed}
          onTermsChange={setTerms}
          onChangeFolder={() => void pickFolder()}
          onCancel={close}
          onSubmit={async (name) => {
            const isPaired = await folders.pair({ ...terms, name, directory: form.directory });
            if (isPaired) close();
          }}
        />
      )}
      {form?.kind === 'otherMachine' && (
        <div className="p-4">
          <ConnectorNameForm
            fieldId="new-local-connector-name"
            pressed={pressed}
            submitLabel={t('settings.localHarnesses.create')}
            creatingLabel={t('settings.localHarnesses.creating')}
            onCancel={close}
            onSubmit={async (name) => {
              if (await folders.createToken(name)) close();
            }}
          />
        </div>
      )}
    </SettingsSection>
  );
}
