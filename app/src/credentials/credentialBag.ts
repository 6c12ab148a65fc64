import type { CredentialBag } from '@tovrane/shared/bridge';
import { z } from '@tovrane/shared/zod';

export const NotBlankSchema = z.string().refine((text) => text.trim() !== '');

/** An address with a name or a password in it would carry them into every request. */
export const OrchestratorAddressSchema = z.string().refine((text) => {
  if (text !== text.trim() || !URL.canParse(text)) return false;
  const { protocol, username, password } = new URL(text);
  return (protocol === 'http:' || protocol === 'https:') && !username && !password;
});

export const CredentialBagSchema: z.ZodType<CredentialBag> = z.strictObject({
  orchestratorToken: NotBlankSchema.optional(),
  orchestratorBaseUrl: OrchestratorAddressSchema.optional(),
});
