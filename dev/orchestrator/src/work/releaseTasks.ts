/*
 * Detaches a bot from its work in three ways: its series stay without an assignee, its routines
 * are removed, and its tasks lose their assignee and gain a history event.
 */
import type { Bot } from '@tovrane/shared/models';
import type { Task } from '@tovrane/shared/work';
import type { State } from '../state/state';
import { recordEvent } from './taskHistory';

/** Takes everything from a bot that leaves. Returns the tasks that nobody does now. */
export function releaseTasks(state: State, bot: Bot): Task[] {
  const mine = ({ assigneeBotId }: { assigneeBotId: string | null }) => assigneeBotId === bot.id;
  for (const series of state.series.all.filter(mine)) {
    state.series.change(series.id, { assigneeBotId: null });
  }
  for (const routine of state.routines.all) {
    if (routine.botId === bot.id) state.routines.remove(routine.id);
  }
  return state.tasks.all.filter(mine).map((task) => {
    // The payload carries the bot's name itself, so the entry can be read without looking the bot
    // up.
    recordEvent(state, task.id, {
      type: 'UNASSIGNED',
      payload: { botId: bot.id, botName: bot.name, reason: 'BOT_DELETED' },
    });
    return state.tasks.change(task.id, { assigneeBotId: null });
  });
}
