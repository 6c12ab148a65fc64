import type { ComponentType } from 'react';
import { lazyDialog } from '../kit/lazyView';
import { useRoomDialogs } from './DialogsContext';

/** A dialog that opens when the room's state asks for it. */
export const lazyRoomDialog = (
  load: () => Promise<ComponentType>,
  /** Gives the way to close it while it is open. */
  closeOf: (dialogs: ReturnType<typeof useRoomDialogs>) => (() => void) | false | null,
): ComponentType => lazyDialog(load, () => closeOf(useRoomDialogs()));
