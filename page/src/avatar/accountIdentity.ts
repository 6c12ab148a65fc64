import type { SignedInUser } from '@tovrane/shared/bridge';
import type { Translate } from '../text/createTranslation';

interface AccountIdentity {
  name: string;
  /** One or two letters, where there is no picture. */
  initials: string;
}

export function accountIdentity(
  user: Pick<SignedInUser, 'name' | 'email'>,
  translate: Translate,
): AccountIdentity {
  const name = user.name.trim() || user.email.trim() || translate('launch.launchState.account');
  const words = name.split(/[\s@._-]+/).filter(Boolean);
  const letters = words.slice(0, 2).map((word) => Array.from(word)[0]!.toUpperCase());
  return { name, initials: letters.join('') || '?' };
}
