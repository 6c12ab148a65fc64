import type { ProviderConnectionWithModels } from '@tovrane/shared/providers';
import { SettingsSection } from '../../kit/SettingsSection';
import { useT } from '../../text/translation';
import { ModelLine } from './ModelLine';

/** What comes with the account: nothing about it can be changed here. */
export function IncludedConnectionCard({
  connection: { name, models },
}: {
  connection: ProviderConnectionWithModels;
}) {
  const t = useT();
  return (
    <SettingsSection title={name}>
      {models.length > 0 ? (
        <ul className="divide-y divide-separator px-4 py-1">
          {models.map((model) => (
            <ModelLine key={model.id} model={model} />
          ))}
        </ul>
      ) : (
        <p className="p-4 text-sm text-pretty text-muted">{t('settings.connection.noModels')}</p>
      )}
    </SettingsSection>
  );
}
