import { Button } from '@heroui/react';
import type { Session } from '../navigation/SessionContext';
import { useT } from '../text/translation';

// Until the room's parts are all there: see who is signed in, and sign out.
export default function SignedIn({ session }: { session: Session }) {
  const t = useT();
  return (
    <div className="tovrane-gate items-center justify-center gap-4">
      <p>{t('settings.account.signedInAs', { who: session.user.email })}</p>
      <Button onPress={session.signOut}>{t('settings.account.signOut')}</Button>
    </div>
  );
}
