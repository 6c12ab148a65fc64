/*
 * Uploads, removes and downloads attachments through the client it is given.
 */
import { API_ROUTES } from '@tovrane/shared/rest';
import type { ApiClient } from './ApiClient';

const { attachmentUpload, attachmentRemove, attachmentDownload } = API_ROUTES;

export function uploadAttachment(client: ApiClient, file: File, signal?: AbortSignal) {
  // ApiClient passes FormData on as it is and sets no Content-Type, because fetch has to write
  // that header itself with the boundary between the parts.
  const body = new FormData();
  body.set('file', file);
  return client.request(attachmentUpload, { body, signal });
}

/** Only for a file that no message has claimed yet. */
export const deleteAttachment = (client: ApiClient, id: string) =>
  client.request(attachmentRemove, { params: { id } });

export const downloadAttachment = (client: ApiClient, id: string, signal?: AbortSignal) =>
  client.download(attachmentDownload, { params: { id }, signal });
