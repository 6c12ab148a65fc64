import type { SignedInUser } from '@tovrane/shared/bridge';
import { isRecord } from '../isRecord';

/** The account in an answer of the orchestrator; null when it names nobody. */
export function parseSignedInUser(value: unknown): SignedInUser | null {
  if (!isRecord(value)) return null;
  const { id, email, name, image } = value;
  if (typeof id !== 'string' || !id) return null;
  return {
    id,
    email: typeof email === 'string' ? email : '',
    name: typeof name === 'string' ? name : '',
    ...accountImage(image),
  };
}

/** Pages load a photo by https only; without one they show initials. */
export function accountImage(value: unknown): { image?: string } {
  return typeof value === 'string' && URL.canParse(value) && new URL(value).protocol === 'https:'
    ? { image: value }
    : {};
}
