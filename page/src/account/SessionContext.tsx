import type { SignedInUser } from '@tovrane/shared/bridge';
import { createContext, useContext } from 'react';

export interface Session {
  user: SignedInUser;
  signOut(): void;
}

export const SessionContext = createContext<Session | null>(null);

/** Who is signed in, and the way out. */
export function useSession(): Session {
  const session = useContext(SessionContext);
  if (!session) throw new Error('useSession works only inside the room.');
  return session;
}
