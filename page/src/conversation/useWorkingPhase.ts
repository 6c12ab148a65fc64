import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useMemo } from 'react';
import { useConversationState } from '../chat/ConversationContext';
import { useToolList } from '../chat/useToolList';
import { useT } from '../text/translation';
import { useShownActivity } from './useShownActivity';
import { workingPhase } from './workingPhase';

/** Changes only with the words, not with every word of an answer. */
export function useWorkingPhase(bot: BotWithSandbox): string {
  const translate = useT();
  const toolList = useToolList();
  const tools = useMemo(() => new Map(toolList.map((tool) => [tool.name, tool])), [toolList]);
  const status = useShownActivity(bot.id)?.status ?? bot.status;
  return useConversationState(({ messages: rows, codingProgress }) =>
    workingPhase({ rows, status, tools, codingProgress }, translate),
  );
}
