import { useEffect } from 'react';
import { useLoaded } from '../api/useLoaded';
import { useCrew } from '../live/CrewContext';
import { EMPTY_TEMPLATE_CONNECTIONS, readTemplateConnections } from './templateTools';

/** The person's plugins, read at first, and again each time that somebody was about to change them. */
export function useTemplateConnections(
  isChanging: boolean,
  onRead: (connectedIds: readonly string[]) => void,
) {
  const { value } = useLoaded(readTemplateConnections, String(isChanging), useCrew().askAgain);
  useEffect(() => {
    const connected = value?.servers?.filter(({ status }) => status === 'CONNECTED');
    if (connected) onRead(connected.map(({ id }) => id));
  }, [value, onRead]);
  return value ?? EMPTY_TEMPLATE_CONNECTIONS;
}
