import { createContext, useContext, useEffect, useMemo, type ReactNode } from 'react';
import { menuBridgeClient } from '../bridge/bridgeClients';
import { ALL_CLOSED, dialogSteps, type RoomDialogs } from './roomDialogs';
import { useTransitions, type Operations } from './useTransitions';

type RoomDialogsApi = RoomDialogs & Operations<RoomDialogs, typeof dialogSteps>;

const DialogsContext = createContext<RoomDialogsApi | null>(null);

/** Which dialogs are open, and the ways to open and close each. */
export function useRoomDialogs(): RoomDialogsApi {
  const dialogs = useContext(DialogsContext);
  if (!dialogs) throw new Error('useRoomDialogs works only inside the room.');
  return dialogs;
}

export function DialogsProvider({ children }: { children: ReactNode }) {
  const [dialogs, operations] = useTransitions(dialogSteps, () => ALL_CLOSED);
  const { onCreateOpenChange } = operations;
  useEffect(() => menuBridgeClient.onNewBot(() => onCreateOpenChange(true)), [onCreateOpenChange]);
  const value = useMemo(() => ({ ...dialogs, ...operations }), [dialogs, operations]);
  return <DialogsContext value={value}>{children}</DialogsContext>;
}
