// Readers of the body that the orchestrator sends with a failure. They look at single
// fields: a proxy between the two may have answered with something else entirely.
import { SANDBOX_CAPACITY_CODE, SERVER_MISCONFIGURED_CODE } from '@tovrane/shared/rest';
import { z } from '@tovrane/shared/zod';

const AnyRecordSchema = z.record(z.string(), z.unknown());

export function errorBodyField(body: string | undefined, field: string): string | null {
  try {
    const value = AnyRecordSchema.parse(JSON.parse(body ?? ''))[field];
    return typeof value === 'string' ? value : null;
  } catch {
    return null;
  }
}

/** The orchestrator's own code, finer than the failure's: give it the failure's `detail`. */
export const errorBodyCode = (body: string | undefined) => errorBodyField(body, 'code');

export const isSandboxCapacityBody = (body: string | undefined) =>
  errorBodyCode(body) === SANDBOX_CAPACITY_CODE;

/** What the orchestrator tells the person about its own configuration. */
export function serverMisconfiguredMessage(body: string | undefined): string | null {
  if (errorBodyCode(body) !== SERVER_MISCONFIGURED_CODE) return null;
  const message = errorBodyField(body, 'message');
  return message?.trim() ? message : null;
}
