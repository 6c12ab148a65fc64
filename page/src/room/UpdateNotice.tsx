import { CircleArrowUp } from 'lucide-react';
import { useCrew } from '../live/CrewContext';

/** The orchestrator speaks a newer language than this app: what it shows has stopped to follow. */
export function UpdateNotice() {
  const { updateNotice } = useCrew();
  if (!updateNotice) return null;
  return (
    <p
      role="alert"
      className="flex items-center justify-center gap-2 bg-warning/15 px-4 py-2 text-sm"
    >
      <CircleArrowUp aria-hidden className="size-4 shrink-0 text-warning" />
      {updateNotice}
    </p>
  );
}
