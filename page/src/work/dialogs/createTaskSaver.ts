import type { CreateTaskBody } from '@tovrane/shared/work';
import type { ApiClient } from '../../api/ApiClient';
import { createTask, startTask, updateTask } from '../../api/work';

/**
 * Makes one task, however often it takes: when only its start was refused, the next attempt
 * changes and starts the task that is there already.
 */
export function createTaskSaver(client: ApiClient) {
  const startKey = crypto.randomUUID();
  let madeId: string | null = null;

  /** Gives the task's id; null while the first copy of a repeating one lies ahead. */
  return async (draft: CreateTaskBody, isStarted: boolean): Promise<string | null> => {
    if (madeId === null || draft.repeat) {
      madeId = (await createTask(client, draft)).task?.id ?? null;
    } else {
      const { title, brief = null, assigneeBotId = null, projectId, goalId, dueOn = null } = draft;
      await updateTask(client, madeId, { title, brief, assigneeBotId, projectId, goalId, dueOn });
    }
    if (isStarted && madeId !== null) await startTask(client, madeId, startKey);
    return madeId;
  };
}
