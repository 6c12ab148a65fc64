// What a module of routes is made of.
import type { Route, RouteParameters } from '@tovrane/shared/rest';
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

interface Schemas {
  query?: z.ZodType;
  body?: z.ZodType;
  answer?: z.ZodType;
}

type Read<Schema> = Schema extends z.ZodType<infer Value> ? Value : undefined;
type Owed<Schema> = Schema extends z.ZodType<infer Value> ? Value : void;

interface Input<Entry extends Route, Contract extends Schemas> {
  parameters: RouteParameters<Entry>;
  query: Read<Contract['query']>;
  body: Read<Contract['body']>;
}

/** Serves a route whose request and answer are JSON, as its schemas describe them. */
export function serve<Entry extends Route, Contract extends Schemas>(
  route: Entry,
  contract: Contract,
  handle: (
    input: Input<Entry, Contract>,
  ) => Owed<Contract['answer']> | Promise<Owed<Contract['answer']>>,
): Endpoint {
  return {
    route,
    async answer({ request, url, parameters }) {
      const { query, body, answer } = contract;
      const input = {
        parameters,
        query: query && read(query, Object.fromEntries(url.searchParams)),
        body: body && read(body, await jsonOf(request)),
      };
      const record = await handle(input as Input<Entry, Contract>);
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
