// The files that pages ask for, as far as the application gives them.
import type { Protocol } from './api';

/** Chromium reads these itself, which spares every file the way through this process. */
const passedOn = new WeakSet<Response>();
let handleFile: Parameters<Protocol['handle']>[1] | undefined;

export const protocol: Protocol = {
  handle(scheme, handler) {
    if (scheme !== 'file') throw new Error(`This host lets nobody answer ${scheme}: addresses.`);
    handleFile = handler;
  },
};

export function passOn(): Response {
  const response = new Response();
  passedOn.add(response);
  return response;
}

export async function isGiven(address: string): Promise<boolean> {
  if (!handleFile || !address.startsWith('file:')) return true;
  const response = await handleFile(new Request(address));
  if (response.type !== 'error' && !passedOn.has(response)) {
    throw new Error('This host gives files only as they are.');
  }
  return response.type !== 'error';
}
