import { API_ROUTES, type UpdateCallBody } from '@tovrane/shared/rest';
import type { ApiClient } from './ApiClient';

const { voice, calls } = API_ROUTES;

/** The speech engine tells the recording's format by its name. */
function voiceRecordingForm(recording: Blob): FormData {
  const form = new FormData();
  const extension = recording.type.startsWith('audio/mp4') ? 'm4a' : 'webm';
  form.set('file', recording, `recording.${extension}`);
  return form;
}

export const transcribeVoice = (client: ApiClient, recording: Blob, signal?: AbortSignal) =>
  client.request(voice.transcribe, { body: voiceRecordingForm(recording), signal });

export const createVoiceNote = (client: ApiClient, recording: Blob, signal?: AbortSignal) =>
  client.request(voice.note, { body: voiceRecordingForm(recording), signal });

export const listVoices = (client: ApiClient, signal?: AbortSignal) =>
  client.request(voice.voices, { signal });

export const getVoiceStatus = (client: ApiClient) => client.request(voice.status);

export const startCall = (client: ApiClient, botId: string) =>
  client.request(calls.start, { params: { id: botId } });

/** A person whose network is gone must still get through with hanging up. */
const CALL_UPDATE_LIMIT_MS = 5000;

export const updateCall = (client: ApiClient, callId: string, body: UpdateCallBody) =>
  client.request(calls.update, {
    params: { callId },
    body,
    signal: AbortSignal.timeout(CALL_UPDATE_LIMIT_MS),
  });
