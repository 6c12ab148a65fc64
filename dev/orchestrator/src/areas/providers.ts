/*
 * Manages connections to model providers and the models inside them, and offers those models as
 * one flat list. A model has no table of its own: it lives in the models array of its connection,
 * so each write to a model replaces that array through connections.change. When models go, alone
 * or with their connection, forgetModels moves bots and settings off them. Credentials are kept as
 * a flag and a date.
 */
import {
  MODEL_REF_DEFAULT,
  type ModelOption,
  type ProviderConnectionWithModels,
  type ProviderModel,
} from '@tovrane/shared/providers';
import { serve } from '../http/endpoint';
import { notFound } from '../http/refusal';
import { newId } from '../state/newId';
import type { Area, Services } from './area';

export function providers({ state }: Services): Area {
  const { connections } = state;

  // Requests about a single model carry no connection id, so the owner is found by scanning the
  // connections. An unknown model id ends in a refusal here, before anything is changed.
  const connectionWith = (modelId: string): ProviderConnectionWithModels => {
    const holds = ({ models }: ProviderConnectionWithModels) =>
      models.some(({ id }) => id === modelId);
    const connection = connections.all.find(holds);
    if (!connection) throw notFound('model');
    return connection;
  };

  // Flag, date and state are written in one change so that they agree. Callers pass only whether
  // there is a credential; its value does not come this far.
  const setCredential = (id: string, hasCredential: boolean) => {
    connections.change(id, {
      hasCredential,
      credentialSetAt: hasCredential ? new Date() : null,
      state: hasCredential ? 'ACTIVE' : 'NEEDS_CREDENTIAL',
    });
  };

  /** Whoever used a model that is gone goes on with the default. */
  function forgetModels(isGone: (modelId: string) => boolean) {
    // A bot gets a replacement id, while the two settings below are cleared to null. The predicate
    // lets one pass serve both a single model and all models of a connection.
    for (const bot of state.bots.all) {
      if (isGone(bot.modelId)) state.bots.change(bot.id, { modelId: MODEL_REF_DEFAULT });
    }
    for (const field of ['defaultModelId', 'codingModelId'] as const) {
      if (isGone(state.settings[field] ?? '')) state.settings[field] = null;
    }
  }

  const endpoints = [
    serve('GET /models', () => ({
      models: connections.all.flatMap((connection) =>
        connection.models.map((model) => optionOf(connection, model)),
      ),
      defaultModelId: state.settings.defaultModelId,
    })),
    serve('GET /providers/connections', () => ({ connections: connections.all })),
    serve('POST /providers/connections', ({ body }) => {
      const now = new Date();
      // A connection may start without a key: it then waits in NEEDS_CREDENTIAL, and its models
      // are listed as unavailable.
      const connection: ProviderConnectionWithModels = {
        id: newId('connection'),
        userId: state.person.id,
        kind: body.kind,
        name: body.name,
        endpoint: body.endpoint ?? null,
        authKind: 'api_key',
        state: body.apiKey ? 'ACTIVE' : 'NEEDS_CREDENTIAL',
        hasCredential: body.apiKey !== undefined,
        credentialSetAt: body.apiKey ? now : null,
        createdAt: now,
        updatedAt: now,
        models: [],
      };
      connections.add(connection);
      return connection;
    }),
    serve('PATCH /providers/connections/:id', ({ parameters, body }) =>
      connections.change(parameters.id, body),
    ),
    serve('DELETE /providers/connections/:id', ({ parameters }) => {
      // The list of models is taken from the removed connection, because afterwards the table can
      // no longer tell which ids belonged to it.
      const { models } = connections.remove(parameters.id);
      forgetModels((modelId) => models.some(({ id }) => id === modelId));
    }),
    serve('PUT /providers/connections/:id/credential', ({ parameters }) =>
      setCredential(parameters.id, true),
    ),
    serve('DELETE /providers/connections/:id/credential', ({ parameters }) =>
      setCredential(parameters.id, false),
    ),
    serve('POST /providers/connections/:id/models', ({ parameters: { id }, body }) => {
      const model = { id: newId('model'), connectionId: id, ...body, createdAt: new Date() };
      // The array is copied with the new model at its end instead of being pushed to, so the write
      // goes through the table.
      connections.change(id, { models: [...connections.get(id).models, model] });
      return model;
    }),
    serve('PATCH /providers/models/:modelId', ({ parameters: { modelId }, body }) => {
      const { id, models } = connectionWith(modelId);
      const changed = models.map((model) => (model.id === modelId ? { ...model, ...body } : model));
      connections.change(id, { models: changed });
      // connectionWith has already found this id in the list, so find has a match as long as the
      // body leaves the id alone. The cast rests on that.
      return changed.find((model) => model.id === modelId) as ProviderModel;
    }),
    serve('DELETE /providers/models/:modelId', ({ parameters: { modelId } }) => {
      const { id, models } = connectionWith(modelId);
      connections.change(id, { models: models.filter((model) => model.id !== modelId) });
      // The references are moved after the model has left its connection, so nothing is reset if
      // the lookup above refuses.
      forgetModels((other) => other === modelId);
    }),
  ];
  return { endpoints };
}

/**
 * Joins a model with what a chooser needs to know of its connection. Models of a connection that
 * is not ACTIVE stay in the list with available false, and connectionState tells why.
 */
const optionOf = (
  connection: ProviderConnectionWithModels,
  { id, upstreamModelId, label, contextWindow, capabilities }: ProviderModel,
): ModelOption => ({
  id,
  connectionId: connection.id,
  connectionName: connection.name,
  kind: connection.kind,
  upstreamModelId,
  label,
  contextWindow,
  capabilities,
  available: connection.state === 'ACTIVE',
  connectionState: connection.state,
});
