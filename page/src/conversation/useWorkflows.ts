import { useCallback, useState } from 'react';
import type { ApiClient } from '../api/ApiClient';
import { useApiClient } from '../api/ApiClientContext';
import { listBotWorkflows, stopBotWorkflow, wrapUpBotWorkflow } from '../api/bots';
import { useLoaded } from '../api/useLoaded';
import { useCrew, useCrewState } from '../live/CrewContext';

/** The exchanges between bots that this one takes part in, and the ways to end them. */
export function useWorkflows(botId: string) {
  const client = useApiClient();
  const [busyChainId, setBusyChainId] = useState<string | null>(null);
  const { value: workflows, reload } = useLoaded(
    useCallback((asked: ApiClient) => listBotWorkflows(asked, botId), [botId]),
    // An exchange begins and ends with somebody starting or stopping to work.
    useCrewState((crew) => crew.bots.map(({ id, status }) => id + status).join()),
    useCrew().askAgain,
  );

  const control =
    (act: typeof stopBotWorkflow | typeof wrapUpBotWorkflow) => async (id: string) => {
      setBusyChainId(id);
      // Whether it worked shows in the list that follows.
      await act(client, botId, id).catch(() => {});
      setBusyChainId(null);
      await reload();
    };
  return {
    chains: workflows?.chains ?? [],
    busyChainId,
    stop: control(stopBotWorkflow),
    wrapUp: control(wrapUpBotWorkflow),
  };
}
