import { createContext, useContext } from 'react';
import { useStore } from '../store/store';
import type { ApiClient } from './ApiClient';

/** Of whoever is signed in: what is kept by it is theirs alone. */
export const ApiClientContext = createContext<ApiClient | null>(null);

export function useApiClient(): ApiClient {
  const client = useContext(ApiClientContext);
  if (!client) throw new Error('The orchestrator is asked only inside the room.');
  return client;
}

export const useSessionHasEnded = (): boolean => useStore(useApiClient().hasSessionEnded);
