// The one place where Node's requests become the platform's own, and back.
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { ReadableStream } from 'node:stream/web';
import { crossOriginHeaders } from './crossOrigin';
import type { Dispatch } from './dispatch';

export function createHttpServer(dispatch: Dispatch) {
  return createServer((incoming, outgoing) => {
    respond(dispatch, incoming, outgoing).catch((error: unknown) => {
      // A caller that has gone, or a stream that broke, leaves nobody to tell.
      if (!outgoing.writableEnded && !incoming.destroyed) console.error(error);
      incoming.socket.destroy();
    });
  });
}

async function respond(dispatch: Dispatch, incoming: IncomingMessage, outgoing: ServerResponse) {
  const headers = crossOriginHeaders(incoming.headers.origin);
  if (incoming.method === 'OPTIONS') {
    outgoing.writeHead(204, headers).end();
    return;
  }
  const response = await dispatch(requestOf(incoming, outgoing));
  if (!response) {
    incoming.socket.destroy();
    return;
  }
  outgoing.writeHead(response.status, { ...headers, ...Object.fromEntries(response.headers) });
  if (response.body) await pipeline(Readable.fromWeb(response.body as ReadableStream), outgoing);
  else outgoing.end();
}

function requestOf(incoming: IncomingMessage, outgoing: ServerResponse): Request {
  const gone = new AbortController();
  outgoing.once('close', () => gone.abort());
  const hasBody = incoming.method !== 'GET' && incoming.method !== 'HEAD';
  return new Request(new URL(incoming.url ?? '/', `http://${incoming.headers.host}`), {
    method: incoming.method,
    headers: Object.entries(incoming.headers).map(([name, value]) => [name, String(value)]),
    signal: gone.signal,
    ...(hasBody && { body: Readable.toWeb(incoming) as RequestInit['body'], duplex: 'half' }),
  });
}
