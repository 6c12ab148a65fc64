import { ExperienceProvider } from '../navigation/ExperienceContext';
import type { Session } from '../navigation/SessionContext';
import { RoomScreen } from '../room/RoomScreen';

/** Everything that exists only while somebody is signed in. */
export default function SignedIn({ session }: { session: Session }) {
  return (
    <ExperienceProvider>
      <RoomScreen session={session} />
    </ExperienceProvider>
  );
}
