import { ATTACHMENT_MAX_BYTES } from '@tovrane/shared/rest';
import { ApiRequestError, downloadTooLargeFailure } from './apiFailure';

/**
 * A response's file, given up as soon as it passes the ceiling: the length that it
 * announces may be missing or wrong.
 */
export async function readFile({ headers, body }: Response): Promise<Blob> {
  const announced = Number(headers.get('content-length'));
  if (Number.isFinite(announced) && announced > ATTACHMENT_MAX_BYTES) {
    body?.cancel().catch(() => {});
    throw new ApiRequestError(downloadTooLargeFailure(announced));
  }
  const chunks = body ? await readChunks(body.getReader()) : [];
  return new Blob(chunks, { type: headers.get('content-type') ?? '' });
}

async function readChunks(reader: ReadableStreamDefaultReader<Uint8Array>) {
  const chunks: Uint8Array<ArrayBuffer>[] = [];
  let bytes = 0;
  try {
    for (;;) {
      const { done, value } = await reader.read();
      if (done) return chunks;
      bytes += value.byteLength;
      if (bytes > ATTACHMENT_MAX_BYTES) {
        reader.cancel().catch(() => {});
        throw new ApiRequestError(downloadTooLargeFailure(bytes));
      }
      chunks.push(new Uint8Array(value));
    }
  } finally {
    reader.releaseLock();
  }
}
