import type { ListModelOptionsResponse } from '@tovrane/shared/providers';
import { useEffect, useState } from 'react';
import { useApiClient } from '../../api/ApiClientContext';
import { isApiRequestError } from '../../api/apiFailure';
import { listModels } from '../../api/bots';
import { useCrew } from '../../live/CrewContext';
import { translate } from '../../text/translation';

export type ModelCatalogState = ListModelOptionsResponse &
  ({ status: 'loading' | 'ready' | 'empty' } | { status: 'error'; message: string });

const NO_MODELS: ListModelOptionsResponse = { models: [], defaultModelId: null };
const LOADING: ModelCatalogState = { status: 'loading', ...NO_MODELS };

/** The models to choose from, asked for again with each new revision. */
export function useModelCatalog(revision: number) {
  const client = useApiClient();
  const [attempt, setAttempt] = useState(0);
  const request = `${revision} ${attempt}`;
  const [answer, setAnswer] = useState({ request, catalog: LOADING });
  useEffect(() => {
    let isWanted = true;
    const settle = (catalog: ModelCatalogState) => isWanted && setAnswer({ request, catalog });
    listModels(client).then(
      (list) => settle({ status: list.models.length > 0 ? 'ready' : 'empty', ...list }),
      (error: unknown) =>
        settle({
          status: 'error',
          message: isApiRequestError(error)
            ? error.message
            : translate('composer.model.catalogError'),
          ...NO_MODELS,
        }),
    );
    return () => {
      isWanted = false;
    };
  }, [client, request]);
  const reload = () => setAttempt((number) => number + 1);

  // What could not be read while the connection was away is read once it is back.
  const isConnected = useCrew().connection.status === 'connected';
  const [wasConnected, setWasConnected] = useState(isConnected);
  if (isConnected !== wasConnected) {
    setWasConnected(isConnected);
    if (isConnected && answer.catalog.status === 'error') reload();
  }

  return { catalog: answer.request === request ? answer.catalog : LOADING, reload };
}
