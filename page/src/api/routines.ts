import { API_ROUTES, type CreateRoutineBody, type UpdateRoutineBody } from '@tovrane/shared/rest';
import type { ApiClient } from './ApiClient';
import { untilGone } from './untilGone';

const { routines } = API_ROUTES;

export const listRoutines = (client: ApiClient) => client.request(routines.list);

export const createRoutine = (client: ApiClient, body: CreateRoutineBody) =>
  client.request(routines.create, { body });

export const updateRoutine = (client: ApiClient, id: string, body: UpdateRoutineBody) =>
  client.request(routines.update, { params: { id }, body });

export const deleteRoutine = (client: ApiClient, id: string) =>
  untilGone(() => client.request(routines.remove, { params: { id } }));

export const runRoutineNow = (client: ApiClient, id: string) =>
  client.request(routines.runNow, { params: { id } });
