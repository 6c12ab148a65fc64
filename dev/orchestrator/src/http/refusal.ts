import type { ApiError } from '@tovrane/shared/rest';
import type { Json } from '@tovrane/shared/primitives';

/** Thrown by whatever serves a call; the caller gets it as the contract's error body. */
export class Refusal extends Error {
  readonly body: ApiError;

  constructor(statusCode: number, code: string, message: string, detail?: Json) {
    super(message);
    this.body = { statusCode, code, message, ...(detail !== undefined && { detail }) };
  }
}

export const invalid = (message: string) => new Refusal(400, 'INVALID_REQUEST', message);

export const notFound = (what: string) =>
  new Refusal(404, 'NOT_FOUND', `There is no such ${what}.`);

export const conflict = (message: string) => new Refusal(409, 'CONFLICT', message);
