import { Button } from '@heroui/react';
import type { ProviderConnectionWithModels } from '@tovrane/shared/providers';
import { Pencil, Plus, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { createProviderModel, deleteProviderModel, updateProviderModel } from '../../api/providers';
import { FreshQuestion } from '../../kit/FreshQuestion';
import { IconButton } from '../../kit/IconButton';
import { useT } from '../../text/translation';
import { modelBody, modelFormFromModel } from './connectionRules';
import { ModelFields } from './ModelFields';
import { ModelLine } from './ModelLine';
import type { ConnectionChange } from './useConnectionChanges';

interface ConnectionModelsProps {
  connection: ProviderConnectionWithModels;
  isBusy: boolean;
  change: ConnectionChange;
}

/** What bots can be given of a connection. One model is described at a time. */
export function ConnectionModels({
  connection: { id, models },
  isBusy,
  change,
}: ConnectionModelsProps) {
  const t = useT();
  const [editing, setEditing] = useState<string | null>(null);
  const stop = () => setEditing(null);
  return (
    <div>
      <div className="flex items-center justify-between gap-4">
        <h4 className="text-sm font-medium">
          {models.length > 0
            ? t('settings.connection.modelsCount', { count: models.length })
            : t('settings.connection.models')}
        </h4>
        <Button
          variant="ghost"
          size="sm"
          isDisabled={isBusy}
          aria-expanded={editing === 'new'}
          onPress={() => setEditing(editing === 'new' ? null : 'new')}
        >
          <Plus aria-hidden />
          {t('settings.connection.addModel')}
        </Button>
      </div>
      <FreshQuestion question={models.length}>
        <ul className="divide-y divide-separator">
          {models.map((model) =>
            editing === model.id ? (
              <li key={model.id}>
                <ModelFields
                  initial={modelFormFromModel(model)}
                  isBusy={isBusy}
                  submitLabel={t('settings.connection.saveModel')}
                  onCancel={stop}
                  onSubmit={(form) => {
                    stop();
                    change(t('settings.action.saveModel', { model: model.label }), (client) =>
                      updateProviderModel(client, model.id, modelBody(form)),
                    );
                  }}
                />
              </li>
            ) : (
              <ModelLine key={model.id} model={model} hasUpstreamId>
                <IconButton
                  label={t('settings.connection.editModel', { model: model.label })}
                  isDisabled={isBusy}
                  className="text-muted"
                  onPress={() => setEditing(model.id)}
                >
                  <Pencil aria-hidden />
                </IconButton>
                <IconButton
                  label={t('settings.connection.removeModel', { model: model.label })}
                  isDisabled={isBusy}
                  className="text-muted"
                  onPress={() =>
                    change(t('settings.action.removeModel', { model: model.label }), (client) =>
                      deleteProviderModel(client, model.id),
                    )
                  }
                >
                  <Trash2 aria-hidden />
                </IconButton>
              </ModelLine>
            ),
          )}
        </ul>
      </FreshQuestion>
      {models.length === 0 && editing === null && (
        <p className="mt-1 text-sm text-pretty text-muted">{t('settings.connection.noModels')}</p>
      )}
      {editing === 'new' && (
        <ModelFields
          isBusy={isBusy}
          submitLabel={t('settings.connection.addModel')}
          onCancel={stop}
          onSubmit={(form) => {
            stop();
            change(t('settings.action.addModel'), (client) =>
              createProviderModel(client, id, modelBody(form)),
            );
          }}
        />
      )}
    </div>
  );
}
