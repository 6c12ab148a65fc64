// A bot's computer: its screen, its recordings and the snapshot that it starts from.
import { API_ROUTES, type StartRecordingBody } from '@tovrane/shared/rest';
import type { ApiClient } from './ApiClient';

const { bots, computer, recordings } = API_ROUTES;

export const startBotSandbox = (client: ApiClient, id: string) =>
  client.request(bots.sandboxStart, { params: { id } });

export const releaseBotIdentity = (client: ApiClient, id: string) =>
  client.request(bots.releaseIdentity, { params: { id } });

export const requestScreenGrant = (client: ApiClient, id: string) =>
  client.request(bots.screenGrant, { params: { id } });

export const startBotRecording = (client: ApiClient, id: string, body: StartRecordingBody) =>
  client.request(bots.startRecording, { params: { id }, body });

export const stopBotRecording = (client: ApiClient, recordingId: string) =>
  client.request(recordings.stop, { params: { id: recordingId } });

export const discardBotRecording = (client: ApiClient, recordingId: string) =>
  client.request(recordings.discard, { params: { id: recordingId } });

export const getRecording = (client: ApiClient, recordingId: string) =>
  client.request(recordings.get, { params: { id: recordingId } });

export const getComputerSnapshot = (client: ApiClient, signal?: AbortSignal) =>
  client.request(computer.snapshot, { signal });

export const saveComputerSnapshot = (client: ApiClient) => client.request(computer.snapshotSave);

export const restoreComputerSnapshot = (client: ApiClient) =>
  client.request(computer.snapshotRestore);
