import { Button, Input, TextField } from '@heroui/react';
import { Check, CircleAlert } from 'lucide-react';
import { useEffect, useState } from 'react';
import { isCredentialsFormChanged } from '../../account/credentialsForm';
import { DEFAULT_ORCHESTRATOR_URL } from '../../account/orchestratorAddress';
import { fetchServerVersion, isVersionOlder } from '../../account/serverVersion';
import { appBridgeClient } from '../../bridge/bridgeClients';
import { FailureLine } from '../../kit/FailureLine';
import { SettingsRow } from '../../kit/SettingsRow';
import { SettingsSection } from '../../kit/SettingsSection';
import { Spinner } from '../../kit/Spinner';
import { renderTaggedText } from '../../text/renderTaggedText';
import { useT } from '../../text/translation';
import type { ConnectionTest } from './connectionCheck';
import type { AccessView, OrchestratorAccess } from './createOrchestratorAccess';

interface OrchestratorSectionProps {
  access: OrchestratorAccess;
  view: AccessView;
}

/** Only for people who run an orchestrator of their own. */
export function OrchestratorSection({ access, view }: OrchestratorSectionProps) {
  const t = useT();
  const { typed, stored, test, isSaving, saveError, isSaved } = view;
  const isChecking = test.kind === 'checking';
  return (
    <SettingsSection title={t('settings.general.orchestrator.title')}>
      <div>
        <SettingsRow
          stacked
          label={t('settings.general.address.label')}
          description={t('settings.general.address.description')}
          htmlFor="settings-base-url"
          control={
            <TextField
              id="settings-base-url"
              aria-label={t('settings.general.address.label')}
              type="url"
              fullWidth
              autoComplete="off"
              validationBehavior="aria"
              value={typed.baseUrl}
              onChange={access.typeAddress}
            >
              <Input
                dir="ltr"
                inputMode="url"
                spellCheck={false}
                placeholder={DEFAULT_ORCHESTRATOR_URL}
              />
            </TextField>
          }
        />
        <ServerVersionNotice address={stored.baseUrl.trim()} />
        <div className="flex flex-wrap items-center gap-2 px-4 pb-4">
          <Button variant="secondary" size="sm" isPending={isChecking} onPress={access.test}>
            {isChecking && <Spinner color="current" />}
            {isChecking ? t('settings.general.checking') : t('settings.general.testConnection')}
          </Button>
          <Button
            size="sm"
            isDisabled={!isCredentialsFormChanged(typed, stored)}
            isPending={isSaving}
            onPress={access.save}
          >
            {isSaving && <Spinner color="current" />}
            {isSaving ? t('settings.general.checking') : t('settings.general.save')}
          </Button>
          <ConnectionTestResult test={test} />
        </div>
        {(saveError !== null || isSaved) && (
          <div className="-mt-3 px-4 pb-4 text-sm text-muted">
            <FailureLine text={saveError} />
            {isSaved && <p role="status">{t('settings.general.saved')}</p>}
          </div>
        )}
      </div>
    </SettingsSection>
  );
}

function ConnectionTestResult({ test }: { test: ConnectionTest }) {
  const t = useT();
  if (test.kind === 'idle' || test.kind === 'checking') return null;
  const isFailed = test.kind === 'failed';
  const Icon = isFailed ? CircleAlert : Check;
  return (
    <p
      role="status"
      className={`flex min-w-52 flex-1 items-start gap-2 text-sm ${isFailed ? 'text-danger' : 'text-muted'}`}
    >
      <Icon aria-hidden className={`mt-0.5 size-4 shrink-0 ${isFailed ? '' : 'text-accent'}`} />
      {test.kind === 'failed' && test.message}
      {test.kind === 'reachable' && t('settings.general.reachable')}
      {test.kind === 'ok' && t('settings.general.connected', { count: test.modelCount })}
    </p>
  );
}

interface Versions {
  server: string | null;
  app: string | null;
}

function useVersions(address: string): Versions | null {
  const [versions, setVersions] = useState<Versions | null>(null);
  useEffect(() => {
    let isCurrent = true;
    if (address) {
      void Promise.all([fetchServerVersion(address), appBridgeClient.version()]).then(
        ([server, app]) => isCurrent && setVersions({ server, app }),
      );
    }
    return () => {
      isCurrent = false;
      setVersions(null);
    };
  }, [address]);
  return versions;
}

const commandToCopy = (command: string) => (
  <code data-selectable dir="ltr" className="rounded-md bg-default px-1.5 py-0.5 font-mono">
    {command}
  </code>
);

function ServerVersionNotice({ address }: { address: string }) {
  const t = useT();
  const versions = useVersions(address);
  if (!versions?.server) return null;
  const { server, app } = versions;
  return (
    <div className="px-4 pb-3 text-sm text-muted">
      <p>{t('settings.general.serverVersion', { version: server })}</p>
      {app !== null && isVersionOlder(server, app) && (
        <p className="text-warning-soft-foreground">
          {renderTaggedText(t('settings.general.serverBehind', { app }), { code: commandToCopy })}
        </p>
      )}
    </div>
  );
}
