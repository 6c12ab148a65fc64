import type { ListTasksQuery, TaskCard } from '@tovrane/shared/work';
import { useMemo } from 'react';
import type { ApiClient } from '../api/ApiClient';
import { useApiClient } from '../api/ApiClientContext';
import { useLoaded, type Loaded } from '../api/useLoaded';
import { findTaskCard, listTasks } from '../api/work';
import type { AskAgain } from '../store/createLoader';
import { createTaskReader } from './createTaskReader';
import { useCrewNow, useCrewState } from './CrewContext';

const asked = new Map<string, Promise<TaskCard | null>>();

/** Several lists hear of a change at the same moment, and one answer does for all of them. */
function findOnce(client: ApiClient, id: string): Promise<TaskCard | null> {
  const answer = asked.get(id) ?? findTaskCard(client, id);
  asked.set(id, answer);
  setTimeout(() => asked.delete(id));
  return answer;
}

/**
 * The top-level tasks that a query asks for, as they change. `ask` stays the same function for as
 * long as it asks for the same.
 */
export function useTaskList(
  ask: () => ListTasksQuery,
  askAgain?: AskAgain,
): Loaded<readonly TaskCard[]> {
  const client = useApiClient();
  const crewNow = useCrewNow();
  const read = useMemo(
    () =>
      createTaskReader(
        { list: (query) => listTasks(client, query), find: (id) => findOnce(client, id) },
        ask,
        crewNow,
      ),
    [client, ask, crewNow],
  );
  return useLoaded(
    read,
    useCrewState((crew) => crew.work.tasks),
    askAgain,
  );
}
