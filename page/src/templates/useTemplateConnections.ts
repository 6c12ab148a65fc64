import { useEffect, useState } from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { EMPTY_TEMPLATE_CONNECTIONS, readTemplateConnections } from './templateTools';

/** The person's plugins, read at first, and again each time that somebody was about to change them. */
export function useTemplateConnections(
  isChanging: boolean,
  onRead: (connectedIds: readonly string[]) => void,
) {
  const client = useApiClient();
  const [connections, setConnections] = useState(EMPTY_TEMPLATE_CONNECTIONS);

  useEffect(() => {
    if (isChanging) return undefined;
    let isNewest = true;
    void readTemplateConnections(client).then((read) => {
      if (!isNewest) return;
      setConnections(read);
      const connected = read.servers?.filter(({ status }) => status === 'CONNECTED');
      if (connected) onRead(connected.map(({ id }) => id));
    });
    return () => {
      isNewest = false;
    };
  }, [client, isChanging, onRead]);

  return connections;
}
