import type { WorkflowChainSummary } from '@tovrane/shared/rest';
import { useEffect, useMemo, useState } from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { listBotWorkflows, stopBotWorkflow, wrapUpBotWorkflow } from '../api/bots';
import { useCrewState } from '../live/CrewContext';
import { createListLoader } from '../store/createListLoader';

/** The exchanges between bots that this one takes part in, and the ways to end them. */
export function useWorkflows(botId: string) {
  const client = useApiClient();
  const [chains, setChains] = useState<readonly WorkflowChainSummary[]>([]);
  const [busyChainId, setBusyChainId] = useState<string | null>(null);
  const reload = useMemo(
    () =>
      createListLoader({
        request: () => listBotWorkflows(client, botId),
        loaded: (answer) => setChains(answer.chains),
        failed: () => {},
      }),
    [client, botId],
  );

  // An exchange begins and ends with somebody starting or stopping to work.
  const statuses = useCrewState((crew) => crew.bots.map(({ id, status }) => id + status).join());
  // oxlint-disable-next-line react/exhaustive-effect-dependencies -- asks again after each change
  useEffect(() => void reload(), [reload, statuses]);

  const control =
    (act: typeof stopBotWorkflow | typeof wrapUpBotWorkflow) => async (id: string) => {
      setBusyChainId(id);
      // Whether it worked shows in the list that follows.
      await act(client, botId, id).catch(() => {});
      setBusyChainId(null);
      await reload();
    };
  return {
    chains,
    busyChainId,
    stop: control(stopBotWorkflow),
    wrapUp: control(wrapUpBotWorkflow),
  };
}
