import { useCallback } from 'react';
import type { ApiClient } from '../api/ApiClient';
import { useLoaded } from '../api/useLoaded';
import { listDeliverables } from '../api/work';
import { useCrew, useCrewState } from '../live/CrewContext';
import type { FiledTask } from '../messages/partRenderers';

type FiledTasks = ReadonlyMap<string, FiledTask>;

const NONE: FiledTasks = new Map();

/** The tasks that a bot's files are filed under, by attachment. */
export function useFiledTasks(botId: string): FiledTasks {
  const { value = NONE } = useLoaded(
    useCallback((client: ApiClient) => readFiledTasks(client, botId), [botId]),
    useCrewState((crew) => crew.work.deliverables),
    useCrew().askAgain,
  );
  return value;
}

async function readFiledTasks(client: ApiClient, botId: string): Promise<FiledTasks> {
  const { items } = await listDeliverables(client, { botId, kind: 'FILE', limit: 100 });
  return new Map(
    items.flatMap(({ attachmentId, task }) =>
      attachmentId && task ? [[attachmentId, { taskId: task.id, title: task.title }]] : [],
    ),
  );
}
