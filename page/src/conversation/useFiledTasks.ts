import { useEffect, useState } from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { listDeliverables } from '../api/work';
import { useCrewState } from '../live/CrewContext';
import type { FiledTask } from '../messages/partRenderers';

const NONE: ReadonlyMap<string, FiledTask> = new Map();

/** The tasks that a bot's files are filed under, by attachment. */
export function useFiledTasks(botId: string): ReadonlyMap<string, FiledTask> {
  const client = useApiClient();
  const revision = useCrewState((crew) => crew.work.deliverables);
  const [filed, setFiled] = useState(NONE);

  useEffect(() => {
    let isCurrent = true;
    listDeliverables(client, { botId, kind: 'FILE', limit: 100 })
      .then(
        ({ items }) =>
          new Map(
            items.flatMap(({ attachmentId, task }) =>
              attachmentId && task ? [[attachmentId, { taskId: task.id, title: task.title }]] : [],
            ),
          ),
      )
      .catch(() => NONE)
      .then((tasks) => isCurrent && setFiled(tasks));
    return () => {
      isCurrent = false;
    };
    // oxlint-disable-next-line react/exhaustive-effect-dependencies -- another revision is another list
  }, [client, botId, revision]);
  return filed;
}
