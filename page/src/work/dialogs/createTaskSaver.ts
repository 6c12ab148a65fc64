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
  /** All that the task was ever given, each as nothing: a draft leaves out what was emptied. */
  let emptied: Record<string, null> = {};

  /** Gives the task's id; null while the first copy of a repeating one lies ahead. */
  return async (draft: CreateTaskBody, isStarted: boolean): Promise<string | null> => {
    if (madeId === null || draft.repeat) {
      madeId = (await createTask(client, draft)).task?.id ?? null;
    } else {
      await updateTask(client, madeId, { ...emptied, ...draft });
    }
    for (const field of Object.keys(draft)) emptied = { ...emptied, [field]: null };
    if (isStarted && madeId !== null) await startTask(client, madeId, startKey);
    return madeId;
  };
}
