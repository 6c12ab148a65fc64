import { useEffect, useState, type ComponentType } from 'react';
import { flushSync } from 'react-dom';
import { FaultBoundary } from '../kit/FaultBoundary';
import { holdTyping } from '../kit/holdTyping';
import { useRoomDialogs } from './DialogsContext';
import type { RoomDialogs } from './roomDialogs';

/**
 * A dialog whose code is fetched when it is first asked for. From then on it stays mounted.
 * What is typed while it's fetched is for the dialog.
 */
export function lazyDialog(
  isAskedFor: (dialogs: RoomDialogs) => boolean,
  load: () => Promise<ComponentType>,
): ComponentType {
  let Dialog: ComponentType | undefined;
  return () => {
    const isAsked = isAskedFor(useRoomDialogs());
    const [isFetched, setFetched] = useState(Dialog !== undefined);

    useEffect(() => {
      if (!isAsked || isFetched) return;
      const appears = load().then((fetched) => {
        Dialog = fetched;
        // At once, so that no key comes between its appearance and what was typed before.
        flushSync(() => setFetched(true));
      });
      holdTyping(appears);
    }, [isAsked, isFetched]);

    return (
      Dialog && (
        <FaultBoundary isSilent>
          <Dialog />
        </FaultBoundary>
      )
    );
  };
}
