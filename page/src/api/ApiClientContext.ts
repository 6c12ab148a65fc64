import { createContext, useContext } from 'react';
import { readToken } from '../bridge/bridgeClients';
import { useStore } from '../store/store';
import { ApiClient } from './ApiClient';

/** Holds the client for whoever is signed in; give it another to show a view by itself. */
export const ApiClientContext = createContext(new ApiClient({ credentialsProvider: readToken }));

export const useApiClient = (): ApiClient => useContext(ApiClientContext);

export const useSessionHasEnded = (): boolean => useStore(useApiClient().hasSessionEnded);
