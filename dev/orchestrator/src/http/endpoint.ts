// What a module of routes is made of.
import type { Route, RouteParameters } from '@tovrane/shared/rest';
import {
  type AnswerOf,
  type QueryOf,
  REST_CONTRACT,
  type RouteContract,
} from '@tovrane/shared/rest-contract';
import { z } from '@tovrane/shared/zod';
import { invalid } from './refusal';

/**
 * A method and a path behind the API's prefix. The contract's table lists them all but
 * for those of the sign-in and for the post to a chat, whose path it lists as a GET.
 */
export type ServedRoute = Route | 'POST /bots/:id/chat' | `${'GET' | 'POST'} /auth/${string}`;

export interface Call {
  request: Request;
  url: URL;
  parameters: Record<string, string>;
}

/** A record, and what the contract says of it. It is checked on its way out. */
export interface Answer {
  schema: z.ZodType;
  record: unknown;
}

export interface Endpoint {
  route: ServedRoute;
  /** Answers people who have not signed in, too. */
  open?: true;
  answer(call: Call): Promise<Response | Answer>;
}

type Contract<Entry extends Route> = (typeof REST_CONTRACT)[Entry];

type BodyOf<Entry extends Route> =
  Contract<Entry> extends { body: infer Schema } ? z.output<Schema> : undefined;

interface Input<Entry extends Route> {
  parameters: RouteParameters<Entry>;
  query: QueryOf<Entry>;
  body: BodyOf<Entry>;
  request: Request;
}

/** Serves a route whose request and answer are JSON, as the contract describes them. */
export function serve<Entry extends Route>(
  route: Entry,
  handle: (input: Input<Entry>) => AnswerOf<Entry> | Promise<AnswerOf<Entry>>,
): Endpoint {
  const { query, body, answer }: RouteContract = REST_CONTRACT[route];
  return {
    route,
    async answer({ request, url, parameters }) {
      const input = {
        parameters,
        query: query && read(query, Object.fromEntries(url.searchParams)),
        body: body && read(body, await jsonOf(request)),
        request,
      };
      const record = await handle(input as Input<Entry>);
      return answer ? { schema: answer, record } : new Response(null, { status: 204 });
    },
  };
}

/** Parses what arrived, and refuses the call when it doesn't fit. */
export function read<Value>(schema: z.ZodType<Value>, value: unknown): Value {
  const result = schema.safeParse(value);
  if (!result.success) throw invalid(z.prettifyError(result.error));
  return result.data;
}

export async function jsonOf(request: Request): Promise<unknown> {
  try {
    return await request.json();
  } catch {
    throw invalid('The body is not JSON.');
  }
}
