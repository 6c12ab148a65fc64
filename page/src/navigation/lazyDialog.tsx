import type { ComponentType } from 'react';
import { lazyView } from '../kit/lazyView';
import { useHasBeen } from '../store/useHasBeen';
import { useDialogs } from './DialogsContext';
import type { RoomDialogs } from './roomDialogs';

/** A dialog whose code is fetched when it is first asked for. From then on it stays mounted. */
export function lazyDialog(
  isAskedFor: (dialogs: RoomDialogs) => boolean,
  load: () => Promise<ComponentType>,
): ComponentType {
  const Dialog = lazyView(load, { isSilent: true });
  return () => {
    const wasAsked = useHasBeen(isAskedFor(useDialogs()));
    return wasAsked && <Dialog />;
  };
}
