import type { CreateTaskBody, CreateTaskResponse } from '@tovrane/shared/work';
import type { ApiClient } from '../../api/ApiClient';
import { createTask, startTask, updateTask } from '../../api/work';

/**
 * Makes one task, however often it takes: when only its start was refused, the next attempt
 * changes and starts the task that is there already.
 */
export function createTaskSaver(client: ApiClient) {
  const startKey = crypto.randomUUID();
  let made: CreateTaskResponse | undefined;
  /** All that the task was ever given, each as nothing: a draft leaves out what was emptied. */
  let emptied: Record<string, null> = {};

  return async (draft: CreateTaskBody, isStarted: boolean): Promise<CreateTaskResponse> => {
    if (!made?.task || draft.repeat) made = await createTask(client, draft);
    else await updateTask(client, made.task.id, { ...emptied, ...draft });
    for (const field of Object.keys(draft)) emptied = { ...emptied, [field]: null };
    if (isStarted && made.task) await startTask(client, made.task.id, startKey);
    return made;
  };
}
