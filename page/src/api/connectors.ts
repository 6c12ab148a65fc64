import type { CreateConnectorBody } from '@tovrane/shared/connectors';
import { API_ROUTES } from '@tovrane/shared/rest';
import type { ApiClient } from './ApiClient';

const { connectors } = API_ROUTES;

export const listConnectors = (client: ApiClient, signal?: AbortSignal) =>
  client.request(connectors.list, { signal });

export const createConnector = (client: ApiClient, body: CreateConnectorBody) =>
  client.request(connectors.create, { body });

export const rotateConnector = (client: ApiClient, id: string) =>
  client.request(connectors.rotate, { params: { id } });

export const deleteConnector = (client: ApiClient, id: string) =>
  client.request(connectors.remove, { params: { id } });
