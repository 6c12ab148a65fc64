import type { ListTasksQuery, TaskStatus } from '@tovrane/shared/work';
import { useCallback, useMemo } from 'react';
import { useApiClient } from '../../api/ApiClientContext';
import { createTask, updateTask } from '../../api/work';
import { useCrew } from '../../live/CrewContext';
import { useTaskList } from '../../live/useTaskList';
import { useStore } from '../../store/store';
import { daysBefore } from '../taskDates';
import { workFailureText } from '../model/workFailureText';
import { useRefusal } from '../useRefusal';
import { createTaskMoves, withMoves } from './taskMoves';

type Narrowing = Pick<ListTasksQuery, 'inbox' | 'projectId' | 'goalId' | 'assigneeBotId'>;

/** The tasks of the view, and what can be done with them on the board. */
export function useTasks(
  { inbox, projectId, goalId, assigneeBotId }: Narrowing,
  status: string | null,
  isRecentOnly: boolean,
) {
  const client = useApiClient();
  const moves = useMemo(
    () => createTaskMoves((id, changes) => updateTask(client, id, changes)),
    [client],
  );
  const ask = useCallback(
    (): ListTasksQuery => ({
      inbox,
      projectId,
      goalId,
      assigneeBotId,
      status: status === null ? undefined : ([status] as ListTasksQuery['status']),
      doneSince: isRecentOnly ? daysBefore(new Date()) : undefined,
    }),
    [inbox, projectId, goalId, assigneeBotId, status, isRecentOnly],
  );
  const { value: list, isCurrent, failure, reload } = useTaskList(ask, useCrew().askAgain);
  const moved = useStore(moves.moves);
  const cards = useMemo(() => list && withMoves(list, moved), [list, moved]);

  // Apart from a failed load: the load that follows a refusal would wipe its reason away.
  const { refusal, attempt, dismiss } = useRefusal();

  /** `ranks` are that of the task and those of the neighbours that make room for it. */
  const move = useCallback(
    async (taskId: string, status: TaskStatus, ranks: ReadonlyMap<string, string>) => {
      const isMoved = await attempt(() =>
        Promise.all(
          [...ranks].map(([id, rank]) =>
            // Where a neighbour stands may have changed since: only its rank is said.
            moves.move(id, { status, rank }, id === taskId ? { status, rank } : { rank }),
          ),
        ),
      );
      if (!isMoved) await reload();
    },
    [attempt, moves, reload],
  );

  const quickAdd = useCallback(
    async (title: string): Promise<boolean> => {
      const isAdded = await attempt(() =>
        createTask(client, { title, projectId, goalId, assigneeBotId }),
      );
      if (isAdded) void reload();
      return isAdded;
    },
    [attempt, client, reload, projectId, goalId, assigneeBotId],
  );

  return {
    /** Undefined until they have once arrived. */
    cards,
    isCurrent,
    failure: refusal ?? (failure && workFailureText(failure)),
    dismissFailure: refusal === undefined ? undefined : dismiss,
    move,
    quickAdd,
    reload,
  };
}
