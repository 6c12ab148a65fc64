import { useState, type ComponentType } from 'react';
import { lazyView } from '../kit/lazyView';
import { useDialogs } from './DialogsContext';
import type { RoomDialogs } from './roomDialogs';

/** A dialog whose code is fetched when it is first asked for. From then on it stays mounted. */
export function lazyDialog(
  isAskedFor: (dialogs: RoomDialogs) => boolean,
  load: () => Promise<ComponentType>,
): ComponentType {
  const Dialog = lazyView(load, { isSilent: true });
  return () => {
    const isAsked = isAskedFor(useDialogs());
    const [wasAsked, setAsked] = useState(isAsked);
    if (isAsked && !wasAsked) setAsked(true);
    return wasAsked && <Dialog />;
  };
}
