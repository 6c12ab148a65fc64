import { Chip, ListBox } from '@heroui/react';
import type { ModelOption } from '@tovrane/shared/providers';
import { useT } from '../../text/translation';
import { capabilityLabels, modelAvailabilityNotice } from '../model/modelSelection';

export function ModelOptionRow({ model, isDefault }: { model: ModelOption; isDefault: boolean }) {
  const t = useT();
  const { id, label, upstreamModelId, connectionName, kind, available } = model;
  const notice = modelAvailabilityNotice(model, t);
  return (
    <ListBox.Item
      id={id}
      textValue={`${upstreamModelId} ${label} ${connectionName}`}
      isDisabled={!available}
      className="min-h-0 py-1.5"
    >
      <div className="flex min-w-0 flex-1 flex-col gap-0.5">
        <span className="flex min-w-0 items-center gap-1.5">
          <span className="truncate text-sm font-medium">{label}</span>
          {isDefault && (
            <Chip size="sm" variant="secondary">
              {t('composer.model.default')}
            </Chip>
          )}
        </span>
        {kind !== 'tovrane' && (
          <span className="truncate font-mono text-xs text-muted">{upstreamModelId}</span>
        )}
        {notice && <span className="text-xs text-warning-soft-foreground">{notice}</span>}
        <ModelCapabilityChips model={model} />
      </div>
      <ListBox.ItemIndicator />
    </ListBox.Item>
  );
}

function ModelCapabilityChips({ model }: { model: ModelOption }) {
  const t = useT();
  const capabilities = capabilityLabels(model, t);
  if (capabilities.length === 0) {
    return <span className="text-xs text-muted">{t('composer.model.noCapabilities')}</span>;
  }
  return (
    <span role="group" aria-label={t('composer.model.capabilities')} className="flex gap-1">
      {capabilities.map((capability) => (
        <Chip key={capability} size="sm" color="accent" variant="soft">
          {capability}
        </Chip>
      ))}
    </span>
  );
}
