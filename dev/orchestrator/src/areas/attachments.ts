/*
 * Takes uploaded files, hands them out again and deletes them. Each lives under one id in two
 * places, its record in state.files and its bytes in state.fileContents, so a download reads both
 * and a deletion clears both. uploadedFile checks the form before anything is stored.
 */
import { ATTACHMENT_MAX_BYTES } from '@tovrane/shared/rest';
import { type Endpoint, serve } from '../http/endpoint';
import { conflict, invalid, Refusal } from '../http/refusal';
import { storeFile } from '../state/storeFile';
import type { Area, Services } from './area';

export function attachments({ state }: Services): Area {
  const download: Endpoint = {
    route: 'GET /attachments/:id/download',
    async answer({ parameters: { id = '' } }) {
      const { mimeType } = state.files.get(id);
      return new Response(state.fileContents.get(id), { headers: { 'content-type': mimeType } });
    },
  };
  const endpoints = [
    serve('POST /attachments', async ({ request }) => {
      const file = await uploadedFile(request);
      return storeFile(
        state,
        { filename: file.name, mimeType: file.type || 'application/octet-stream' },
        new Uint8Array(await file.arrayBuffer()),
      );
    }),
    serve('DELETE /attachments/:id', ({ parameters: { id } }) => {
      // This comes before either removal, so a refused deletion leaves record and bytes in place
      // for the message that refers to them.
      if (state.files.get(id).messageId) throw conflict('A message holds this file.');
      state.files.remove(id);
      state.fileContents.delete(id);
    }),
    download,
  ];
  return { endpoints };
}

/** The one part of a form with which files and recordings arrive. */
export async function uploadedFile(request: Request): Promise<File> {
  const file = (await request.formData()).get('file');
  if (!(file instanceof File)) throw invalid('The form has no file.');
  // A file of exactly ATTACHMENT_MAX_BYTES still passes.
  if (file.size > ATTACHMENT_MAX_BYTES) throw new Refusal(413, 'TOO_LARGE', 'The file is too big.');
  return file;
}
