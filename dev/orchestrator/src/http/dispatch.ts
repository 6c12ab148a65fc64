// From a request to its response: finds the endpoint, lets in who may come in, and
// answers every failure in the contract's form.
import { API_PREFIX } from '@tovrane/shared/rest';
import type { Wire } from '../wire/wire';
import type { Calls } from './calls';
import type { Call, Endpoint } from './endpoint';
import { invalid, Refusal } from './refusal';

interface Parts {
  endpoints: readonly Endpoint[];
  calls: Calls;
  wire: Wire;
  isSignedIn(request: Request): boolean;
}

/** Without a response the connection is to be cut. */
export type Dispatch = (request: Request) => Promise<Response | undefined>;

export function createDispatch({ endpoints, calls, wire, isSignedIn }: Parts): Dispatch {
  const patterns = endpoints.map((endpoint) => ({ endpoint, matches: matcherOf(endpoint.route) }));

  async function answer(request: Request) {
    const url = new URL(request.url);
    const path = apiPathOf(url.pathname);
    for (const { endpoint, matches } of patterns) {
      const parameters = matches(request.method, path);
      if (!parameters) continue;
      if (!endpoint.open && !isSignedIn(request)) {
        throw new Refusal(401, 'UNAUTHORIZED', 'Sign in first.');
      }
      return calls.run(endpoint.route, () => act(endpoint, { request, url, parameters }));
    }
    throw new Refusal(404, 'NOT_FOUND', `Nothing answers ${request.method} ${url.pathname}.`);
  }

  async function act(endpoint: Endpoint, call: Call) {
    const result = await endpoint.answer(call);
    if (result instanceof Response) return result;
    return Response.json(wire.outgoing(endpoint.route, result.schema, result.record));
  }

  return (request) => answer(request).catch(failureResponse);
}

/** The settings ask for the health at the bare address, everything else stands behind the prefix. */
function apiPathOf(path: string): string {
  return path.startsWith(`${API_PREFIX}/`)
    ? path.slice(API_PREFIX.length)
    : path === '/health'
      ? path
      : '';
}

function matcherOf(route: string) {
  const [method, pattern = ''] = route.split(' ');
  const names = [...pattern.matchAll(/:(\w+)/g)].map(([, name]) => name ?? '');
  const path = new RegExp(`^${pattern.replaceAll(/:\w+/g, '([^/]+)')}$`);
  return (calledMethod: string, calledPath: string): Record<string, string> | undefined => {
    const values = calledMethod === method ? path.exec(calledPath)?.slice(1) : undefined;
    return values && Object.fromEntries(names.map((name, index) => [name, decoded(values[index])]));
  };
}

function decoded(segment = '') {
  try {
    return decodeURIComponent(segment);
  } catch {
    throw invalid(`"${segment}" is not a part of an address.`);
  }
}

function failureResponse(error: unknown): Response {
  if (!(error instanceof Refusal)) console.error(error);
  const { body } =
    error instanceof Refusal ? error : new Refusal(500, 'INTERNAL_ERROR', String(error));
  return Response.json(body, { status: body.statusCode });
}
