import type { ToolInfo } from '@tovrane/shared/rest';
import type { ApiClient } from '../api/ApiClient';
import { listTools } from '../api/bots';
import { useAnswer } from '../live/useAnswer';

const NO_TOOLS: readonly ToolInfo[] = [];
const lists = new WeakMap<ApiClient, Promise<readonly ToolInfo[]>>();

/** Asked for once for everybody; after a failure, once more. */
function loadToolList(client: ApiClient): Promise<readonly ToolInfo[]> {
  const known = lists.get(client);
  if (known) return known;
  const list = listTools(client);
  lists.set(client, list);
  list.catch(() => lists.delete(client));
  return list;
}

/** What the bots can use. Empty until it is known. */
export function useToolList(): readonly ToolInfo[] {
  const tools = useAnswer(loadToolList);
  return typeof tools === 'object' ? tools : NO_TOOLS;
}
