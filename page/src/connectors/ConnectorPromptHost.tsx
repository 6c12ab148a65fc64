import type { LocalConnectorPrompt, LocalConnectorPromptResponse } from '@tovrane/shared/bridge';
import { useCallback, useEffect, useState } from 'react';
import { localConnectorBridgeClient } from '../bridge/bridgeClients';
import { lazyDialog } from '../kit/lazyView';
import { refusalOf } from './refusalOf';

const LocalConnectorPromptDialog = lazyDialog(
  async () => (await import('./LocalConnectorPromptDialog')).LocalConnectorPromptDialog,
  ({ prompt, answer }) => prompt && (() => answer(refusalOf(prompt))),
  { isUnasked: true },
);

/** The question that waits longest. All windows show it; the first answer counts. */
function usePrompt(): [
  LocalConnectorPrompt | null,
  (response: LocalConnectorPromptResponse) => void,
] {
  const [prompt, setPrompt] = useState<LocalConnectorPrompt | null>(null);
  useEffect(() => {
    let isShown = true;
    void localConnectorBridgeClient.currentPrompt().then((current) => {
      if (isShown && current) setPrompt(current);
    });
    const stop = localConnectorBridgeClient.onPrompt((head) =>
      // It is told again whenever another queues behind it. Drawn anew, it would lose the
      // person's place in it.
      setPrompt((shown) => (shown?.requestId === head?.requestId ? shown : head)),
    );
    return () => {
      isShown = false;
      stop();
    };
  }, []);

  const answer = useCallback((response: LocalConnectorPromptResponse) => {
    setPrompt((shown) => (shown?.requestId === response.requestId ? null : shown));
    void localConnectorBridgeClient.respondPrompt(response);
  }, []);
  return [prompt, answer];
}

/** Asks before a bot's coding task runs on this computer, and before its agent does what needs leave. */
export function ConnectorPromptHost() {
  const [prompt, answer] = usePrompt();
  return <LocalConnectorPromptDialog prompt={prompt} answer={answer} />;
}
