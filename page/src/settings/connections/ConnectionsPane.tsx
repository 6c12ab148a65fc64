import { Skeleton } from '@heroui/react';
import { Plug } from 'lucide-react';
import { listProviderConnections } from '../../api/providers';
import { useLoaded } from '../../api/useLoaded';
import { EmptyState } from '../../kit/EmptyState';
import { FailureLine } from '../../kit/FailureLine';
import { SettingsSection } from '../../kit/SettingsSection';
import { useT } from '../../text/translation';
import { AddConnection } from './AddConnection';
import { ConnectionCard } from './ConnectionCard';
import { sortConnections } from './connectionRules';
import { IncludedConnectionCard } from './IncludedConnectionCard';
import { useConnectionChanges } from './useConnectionChanges';

/** The person's accounts at model and speech providers. */
export function ConnectionsPane() {
  const t = useT();
  const { value: list, failure, reload } = useLoaded(listProviderConnections, 0);
  const { isBusy, problemOf, changeOf } = useConnectionChanges(reload);

  if (failure) {
    return (
      <div className="-mt-3 px-4">
        <FailureLine text={t('settings.connections.loadFailed', { reason: failure.message })} />
      </div>
    );
  }
  if (!list) {
    return (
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
            isBusy={isBusy}
            problem={problemOf(connection.id)}
            change={changeOf(connection.id)}
          />
        ),
      )}
      <div className="mt-1">
        <AddConnection
          connections={connections}
          isBusy={isBusy}
          problem={problemOf('')}
          change={changeOf('')}
        />
      </div>
    </div>
  );
}
