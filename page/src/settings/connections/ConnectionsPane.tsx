import { Skeleton } from '@heroui/react';
import type { VoiceProvider } from '@tovrane/shared/rest';
import { Plug } from 'lucide-react';
import type { ApiClient } from '../../api/ApiClient';
import { listProviderConnections } from '../../api/providers';
import { useLoaded } from '../../api/useLoaded';
import { getVoiceStatus } from '../../api/voice';
import { EmptyState } from '../../kit/EmptyState';
import { FailureBanner } from '../../kit/FailureBanner';
import { LoadFailure } from '../../kit/LoadFailure';
import { RetryButton } from '../../kit/RetryButton';
import { SettingsSection } from '../../kit/SettingsSection';
import { useAnswer } from '../../live/useAnswer';
import { useT } from '../../text/translation';
import { AddConnection } from './AddConnection';
import { ConnectionCard } from './ConnectionCard';
import { sortConnections } from './connectionRules';
import { IncludedConnectionCard } from './IncludedConnectionCard';
import { useConnectionChanges } from './useConnectionChanges';

const fetchVoiceProvider = (client: ApiClient): Promise<VoiceProvider> =>
  getVoiceStatus(client).then(
    ({ provider }) => provider,
    () => 'elevenlabs',
  );

const askForVoice = async (client: ApiClient) => ({ provider: await fetchVoiceProvider(client) });

/** The person's accounts at model and speech providers. */
export function ConnectionsPane() {
  const t = useT();
  const { value: list, failure, reload } = useLoaded(listProviderConnections, 0);
  const voice = useAnswer(askForVoice);
  const changesOf = useConnectionChanges(reload);
  const loadFailure = failure && t('settings.connections.loadFailed', { reason: failure.message });

  if (!list) {
    return loadFailure ? (
      <LoadFailure text={loadFailure} onRetry={reload} />
    ) : (
      <div
        role="status"
        aria-label={t('settings.connections.loading')}
        className="flex flex-col gap-3"
      >
        <Skeleton className="h-13 rounded-[22px]" />
        <Skeleton className="h-13 rounded-[22px]" />
      </div>
    );
  }
  const { connections } = list;
  return (
    <div className="flex flex-col gap-3">
      {loadFailure && (
        <FailureBanner action={<RetryButton onRetry={reload} />}>{loadFailure}</FailureBanner>
      )}
      {connections.length === 0 && (
        <SettingsSection title={t('settings.connections.empty.title')}>
          <EmptyState>
            <EmptyState.Header>
              <EmptyState.Media variant="icon">
                <Plug aria-hidden />
              </EmptyState.Media>
              <EmptyState.Description>
                {t('settings.connections.empty.body')}
              </EmptyState.Description>
            </EmptyState.Header>
          </EmptyState>
        </SettingsSection>
      )}
      {sortConnections(connections).map((connection) =>
        connection.kind === 'tovrane' ? (
          <IncludedConnectionCard key={connection.id} connection={connection} />
        ) : (
          <ConnectionCard
            key={connection.id}
            connection={connection}
            changes={changesOf(connection.id)}
          />
        ),
      )}
      <div className="mt-1">
        <AddConnection
          connections={connections}
          voiceProvider={typeof voice === 'string' ? null : voice.provider}
          changes={changesOf('')}
        />
      </div>
    </div>
  );
}
