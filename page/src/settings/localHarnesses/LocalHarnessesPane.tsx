import { useEffect, useState } from 'react';
import { useApiClient } from '../../api/ApiClientContext';
import { localConnectorBridgeClient, readToken } from '../../bridge/bridgeClients';
import { FailureLine } from '../../kit/FailureLine';
import { SettingsSection } from '../../kit/SettingsSection';
import { useCopied } from '../../kit/useCopied';
import { useCrewState } from '../../live/CrewContext';
import { useStore } from '../../store/store';
import { useT } from '../../text/translation';
import { PaneLoading } from '../PaneLoading';
import { ConnectorList } from './ConnectorList';
import { createLocalFolders } from './createLocalFolders';
import { DetectedHarnesses } from './DetectedHarnesses';
import { IssuedTokenSection } from './IssuedTokenSection';

const COPIED_MS = 2000;

const BOUNDARIES = ['boundaryLocation', 'boundaryPermissions', 'boundarySummary'] as const;

/** The forms are so far down that a refusal would go unseen. */
const reveal = (notice: HTMLElement | null) => notice?.scrollIntoView({ block: 'nearest' });

/** Where a person lends folders of their computers to the bots, for coding tasks. */
export function LocalHarnessesPane() {
  const t = useT();
  const client = useApiClient();
  const [folders] = useState(() =>
    createLocalFolders(client, localConnectorBridgeClient, readToken),
  );
  const view = useStore(folders.view);
  const copies = useCopied(COPIED_MS);
  const connectorsVersion = useCrewState((crew) => crew.connectorsVersion);
  useEffect(() => folders.open(), [folders]);
  // The version isn't read: a new one is a reason to ask again.
  // oxlint-disable-next-line react/exhaustive-effect-dependencies
  useEffect(() => void folders.reload(), [folders, connectorsVersion]);

  const { connectors, harnesses, issued } = view;
  const problem = view.actionProblem ?? view.notice ?? view.loadProblem;
  if (!connectors) {
    return (
      <PaneLoading
        title={t('settings.localHarnesses.listTitle')}
        label={t('settings.localHarnesses.loading')}
        problem={problem}
        onRetry={folders.reload}
      />
    );
  }
  return (
    <div className="flex flex-col gap-6">
      {problem !== null && (
        <div key={problem} ref={reveal} className="-mt-3 scroll-my-6 px-4">
          <FailureLine text={problem} />
        </div>
      )}
      {harnesses && (
        <DetectedHarnesses
          harnesses={harnesses}
          onRefresh={folders.refreshHarnesses}
          copies={copies}
        />
      )}
      {issued && (
        <IssuedTokenSection
          key={issued.secret}
          issued={issued}
          serverAddress={view.serverAddress}
          copies={copies}
          onDismiss={folders.dismissToken}
        />
      )}
      <ConnectorList connectors={connectors} view={view} folders={folders} />
      <div data-local-harnesses-boundary>
        <SettingsSection title={t('settings.localHarnesses.boundaryTitle')}>
          <div className="flex flex-col gap-2 p-4 text-sm text-pretty text-muted">
            {BOUNDARIES.map((boundary) => (
              <p key={boundary}>{t(`settings.localHarnesses.${boundary}`)}</p>
            ))}
          </div>
        </SettingsSection>
      </div>
    </div>
  );
}
