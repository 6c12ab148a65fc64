// The one-time codes that bring a sign-in from the browser back into the app. Only the
// app that asked can spend one: it alone holds the secret behind the challenge.
import { createHash, randomBytes } from 'node:crypto';
import { z } from '@tovrane/shared/zod';
import { invalid, notFound } from '../http/refusal';

/** What the app puts into the address of the sign-in page. */
export const SignInRequestSchema = z.object({
  code_challenge: z.string().regex(/^[\w-]{43}$/),
  state: z.string().min(1).max(200),
});
type SignInRequest = z.infer<typeof SignInRequestSchema>;

export const CodeExchangeSchema = z.object({
  token: z.string(),
  state: z.string(),
  code_verifier: z.string(),
});
type CodeExchange = z.infer<typeof CodeExchangeSchema>;

const LIFETIME_MS = 5 * 60_000;

export function createCodes(now: () => number = Date.now) {
  const pending = new Map<string, SignInRequest & { expiresAt: number }>();
  return {
    issue(request: SignInRequest): string {
      const identifier = randomBytes(16).toString('hex');
      pending.set(identifier, { ...request, expiresAt: now() + LIFETIME_MS });
      return Buffer.from(JSON.stringify({ identifier, state: request.state })).toString(
        'base64url',
      );
    },
    /** Throws unless the code is good. Either way it is spent. */
    spend({ token, state, code_verifier }: CodeExchange) {
      const request = pending.get(token);
      pending.delete(token);
      if (!request || request.expiresAt <= now()) throw notFound('code');
      const challenge = createHash('sha256').update(code_verifier).digest('base64url');
      if (request.state !== state || request.code_challenge !== challenge) {
        throw invalid('This code was made for another sign-in.');
      }
    },
  };
}
