/*
 * Lists the models of a connection and lets a person add, edit or remove them. The editing state
 * decides what is open: nothing, the form for a new model below the list, or a form in place of
 * one model's line. Both forms end in save, which creates or updates through changes and closes
 * the form on success. The list comes from the props, so a saved model appears when those are
 * renewed.
 */
import { Button } from '@heroui/react';
import type { ProviderConnectionWithModels, ProviderModel } from '@tovrane/shared/providers';
import { Pencil, Plus, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { createProviderModel, deleteProviderModel, updateProviderModel } from '../../api/providers';
import { FreshQuestion } from '../../kit/FreshQuestion';
import { IconButton } from '../../kit/IconButton';
import { changedFields, hasFields } from '../../store/formFields';
import { useT } from '../../text/translation';
import { modelBody, modelFormFromModel, type ModelDraft } from './connectionRules';
import { ModelForm } from './ModelForm';
import { ModelLine } from './ModelLine';
import type { ConnectionChanges } from './useConnectionChanges';

interface ConnectionModelsProps {
  connection: ProviderConnectionWithModels;
  changes: ConnectionChanges;
}

/** What bots can be given of a connection. One model is described at a time. */
export function ConnectionModels({ connection: { id, models }, changes }: ConnectionModelsProps) {
  const t = useT();
  /** A model as it was when its form was opened. */
  const [editing, setEditing] = useState<ProviderModel | 'new' | null>(null);
  // Used for cancelling as well as after a save. The form is unmounted, and its draft goes with
  // it.
  const stop = () => setEditing(null);

  // Without a model, the draft is created as a new one under this connection; with one, that model
  // is updated.
  async function save(form: ModelDraft, model?: ProviderModel) {
    const body = modelBody(form);
    // Compares two bodies of the same shape, the draft's and that of the model as it was when the
    // form opened. If only the label was altered, only the label is sent, so a field changed
    // elsewhere in the meantime is not written back to its old value. For a new model this is
    // undefined.
    const edits = model && changedFields(body, modelBody(modelFormFromModel(model)));
    // Saving an untouched form closes it without a request.
    if (edits && !hasFields(edits)) return stop();
    const isSaved = await changes.change(
      'model',
      model
        ? t('settings.action.saveModel', { model: model.label })
        : t('settings.action.addModel'),
      (client) =>
        edits
          ? updateProviderModel(client, model.id, edits)
          : createProviderModel(client, id, body),
    );
    // After a failure the form stays open with what was typed, ready for another try.
    if (isSaved) stop();
  }

  // Pressing edit on another line replaces the open form, since one state value holds both cases,
  // and pressing the add button a second time closes the form for a new model. An edit form is
  // drawn within the list, so it disappears if its model does. Removal uses a name with the
  // model's id in it, which keeps the button state of one line apart from the others. The hint for
  // an empty list gives way while a new model is being described.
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
          isDisabled={changes.isBusy}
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
            editing !== 'new' && editing?.id === model.id ? (
              <li key={model.id}>
                <ModelForm
                  initial={modelFormFromModel(editing)}
                  changes={changes}
                  submitLabel={t('settings.connection.saveModel')}
                  onCancel={stop}
                  onSubmit={(form) => void save(form, editing)}
                />
              </li>
            ) : (
              <ModelLine key={model.id} model={model} hasUpstreamId>
                <IconButton
                  label={t('settings.connection.editModel', { model: model.label })}
                  isDisabled={changes.isBusy}
                  className="text-muted"
                  onPress={() => setEditing(model)}
                >
                  <Pencil aria-hidden />
                </IconButton>
                <IconButton
                  label={t('settings.connection.removeModel', { model: model.label })}
                  {...changes.stateOf(`remove ${model.id}`)}
                  className="text-muted"
                  onPress={() =>
                    void changes.change(
                      `remove ${model.id}`,
                      t('settings.action.removeModel', { model: model.label }),
                      (client) => deleteProviderModel(client, model.id),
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
        <ModelForm
          changes={changes}
          submitLabel={t('settings.connection.addModel')}
          onCancel={stop}
          onSubmit={(form) => void save(form)}
        />
      )}
    </div>
  );
}
