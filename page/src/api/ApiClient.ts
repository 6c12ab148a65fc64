import type { CredentialBag } from '@tovrane/shared/bridge';
import { resolveRoute, type Route, type RouteParameters } from '@tovrane/shared/rest';
import {
  REST_CONTRACT,
  type AnswerOf,
  type BodyOf,
  type QueryOf,
  type RouteContract,
} from '@tovrane/shared/rest-contract';
import type { z } from '@tovrane/shared/zod';
import { createStore } from '../store/store';
import {
  ApiRequestError,
  apiFailure,
  apiFailureForStatus,
  isAbortError,
  isApiRequestError,
  unreadableAnswer,
} from './apiFailure';
import { readFile } from './readFile';
import { buildUrl, type Query } from './requestUrl';

interface ApiClientOptions {
  /** Asked for every call, so that a sign-in or another address counts from the next one on. */
  credentialsProvider: () => Promise<CredentialBag>;
  fetchFn?: typeof fetch;
}

interface CallOptions {
  signal?: AbortSignal;
  /** Names one action of the person, however often it is sent. */
  idempotencyKey?: string;
}

interface UntypedOptions extends CallOptions {
  params?: Record<string, string>;
  query?: Query;
  body?: unknown;
  schema?: z.ZodType;
}

/** What a call of the route has to bring: its path's parameters and its body. */
type RequestOptions<Entry extends Route> = CallOptions &
  (keyof RouteParameters<Entry> extends never ? unknown : { params: RouteParameters<Entry> }) &
  ([QueryOf<Entry>] extends [undefined] ? unknown : { query?: Partial<QueryOf<Entry>> }) &
  ([BodyOf<Entry>] extends [undefined] ? { body?: FormData } : { body: BodyOf<Entry> });

/** Calls the orchestrator's routes. What goes wrong on the way is an `ApiRequestError`. */
export class ApiClient {
  /** By the last answer, nobody is signed in any more. */
  readonly hasSessionEnded = createStore(false);
  readonly #credentialsProvider: ApiClientOptions['credentialsProvider'];
  readonly #fetch: typeof fetch;
  #asked = 0;
  /** The latest request that has told of the session. */
  #heard = 0;

  constructor({ credentialsProvider, fetchFn = defaultFetch }: ApiClientOptions) {
    this.#credentialsProvider = credentialsProvider;
    this.#fetch = fetchFn;
  }

  /** Also for requests that are no call of a route: their answers tell of the session as well. */
  readonly fetch: typeof fetch = async (...request) => {
    this.#asked += 1;
    const number = this.#asked;
    const response = await this.#fetch(...request);
    // One that is late may tell of the session before.
    if (number < this.#heard) return response;
    this.#heard = number;
    const hasEnded = response.status === 401;
    if (hasEnded !== this.hasSessionEnded.get()) this.hasSessionEnded.set(hasEnded);
    return response;
  };

  /** Gives the route's answer as its contract reads it, or as another schema does. */
  request<Entry extends Route, Value>(
    route: Entry,
    options: RequestOptions<Entry> & { schema: z.ZodType<Value> },
  ): Promise<Value>;
  request<Entry extends Route>(
    route: Entry,
    ...options: object extends RequestOptions<Entry>
      ? [options?: RequestOptions<Entry>]
      : [options: RequestOptions<Entry>]
  ): Promise<AnswerOf<Entry>>;
  async request(route: Route, options: UntypedOptions = {}): Promise<unknown> {
    const { answer }: RouteContract = REST_CONTRACT[route];
    const schema = options.schema ?? answer;
    const response = await this.#send(route, options, 'application/json');
    if (!schema) return undefined;
    const result = schema.safeParse(parseJson(await unlessCutOff(response.text())));
    if (!result.success) throw unreadableAnswer(result.error.message);
    return result.data;
  }

  /** Gives the route's file, unless it is larger than any attachment may be. */
  async download<Entry extends Route>(route: Entry, options: RequestOptions<Entry>): Promise<Blob> {
    return unlessCutOff(readFile(await this.#send(route, options, '*/*')));
  }

  async #send(route: Route, options: UntypedOptions, accept: string): Promise<Response> {
    const { method, path } = resolveRoute(route, options.params);
    const { baseUrl, token } = await this.#resolveCredentials();
    const url = buildUrl(baseUrl, path, options.query);
    const headers = new Headers({ Authorization: `Bearer ${token}`, Accept: accept });
    if (options.idempotencyKey) headers.set('Idempotency-Key', options.idempotencyKey);
    let { body } = options;
    if (body !== undefined && !(body instanceof FormData)) {
      headers.set('Content-Type', 'application/json');
      body = JSON.stringify(body);
    }
    const response = await unlessCutOff(
      this.fetch(url, {
        method,
        headers,
        body: body as FormData | string | undefined,
        cache: 'no-store',
        signal: options.signal,
      }),
    );
    if (response.ok) return response;
    const detail = await response.text().catch(() => undefined);
    throw new ApiRequestError(apiFailureForStatus(response.status, detail));
  }

  async #resolveCredentials() {
    const credentials = await this.#credentialsProvider().catch(() => {
      throw new ApiRequestError(apiFailure('CONFIGURATION', 'api.apiClient.thisAppCouldNotRead'));
    });
    const baseUrl = credentials.orchestratorBaseUrl?.trim();
    const token = credentials.orchestratorToken?.trim();
    if (baseUrl && token) return { baseUrl, token };
    throw new ApiRequestError(apiFailure('CONFIGURATION', 'api.apiClient.thisAppIsNotSigned'));
  }
}

const defaultFetch: typeof fetch = (...request) => fetch(...request);

/** Nobody needs to hear that a call which they stopped themselves has stopped. */
async function unlessCutOff<Value>(transfer: Promise<Value>): Promise<Value> {
  try {
    return await transfer;
  } catch (error) {
    if (isAbortError(error) || isApiRequestError(error)) throw error;
    throw new ApiRequestError(apiFailureForStatus());
  }
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw unreadableAnswer('response body was not JSON');
  }
}
