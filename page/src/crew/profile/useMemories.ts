import type { MemoryRow } from '@tovrane/shared/rest';
import { useEffect, useMemo, useState } from 'react';
import { useApiClient } from '../../api/ApiClientContext';
import { deleteMemory, listMemories, updateMemory } from '../../api/memory';
import { createLoader } from '../../store/createLoader';

type MemoriesError = 'couldNotLoad' | 'notSaved';

/** What a bot knows. A change shows once the orchestrator's own list has it. */
export function useMemories(botId: string) {
  const client = useApiClient();
  const [rows, setRows] = useState<readonly MemoryRow[] | null>(null);
  const [error, setError] = useState<MemoriesError | null>(null);

  const loadList = useMemo(
    () =>
      createLoader({
        request: () => listMemories(client, botId),
        loaded: (answer) => setRows(answer.rows),
        failed: () => setError('couldNotLoad'),
      }),
    [client, botId],
  );
  useEffect(() => void loadList(), [loadList]);

  function load() {
    setError(null);
    return loadList();
  }

  /** Tells whether the change was made. */
  async function change(request: Promise<unknown>): Promise<boolean> {
    setError(null);
    const isMade = await request.then(
      () => true,
      () => false,
    );
    if (isMade) await load();
    else setError('notSaved');
    return isMade;
  }

  return {
    rows,
    error,
    load,
    correct: (id: string, text: string) => change(updateMemory(client, id, text)),
    forget: (id: string) => change(deleteMemory(client, id)),
  };
}
