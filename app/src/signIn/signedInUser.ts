import type { SignedInUser } from '@tovrane/shared/bridge';
import { z } from '@tovrane/shared/zod';

/** The account in an answer of the orchestrator. Only its id must be there. */
export const SignedInUserSchema = z
  .object({
    id: z.string().min(1),
    email: z.string().catch(''),
    name: z.string().catch(''),
    image: z.unknown().optional(),
  })
  .transform(({ image, ...user }): SignedInUser => ({ ...user, ...accountImage(image) }));

/** Pages load a photo by https only; without one they show initials. */
export function accountImage(value: unknown): { image?: string } {
  return typeof value === 'string' && URL.canParse(value) && new URL(value).protocol === 'https:'
    ? { image: value }
    : {};
}
