import type { ProviderConnectionWithModels } from '@tovrane/shared/providers';
import { SettingsSection } from '../../kit/SettingsSection';
import { ModelLine } from './ModelLine';

/** What comes with the account: nothing about it can be changed here. */
export const IncludedConnectionCard = ({
  connection: { name, models },
}: {
  connection: ProviderConnectionWithModels;
}) => (
  <SettingsSection title={name}>
    <ul className="divide-y divide-separator px-4 py-1">
      {models.map((model) => (
        <ModelLine key={model.id} model={model} />
      ))}
    </ul>
  </SettingsSection>
);
