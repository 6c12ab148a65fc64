import type { ApiClient } from '../api/ApiClient';
import { markBotRead } from '../api/bots';
import { createStore } from '../store/store';

/** Tells the orchestrator which conversations the person has read, and which they want to read again. */
export function createReadMarks(client: ApiClient, countAgain: () => void) {
  /** What was said last of each conversation. */
  const last = new Map<string, { isUnread: boolean; isOnItsWay: boolean }>();
  const readings = createStore(0);

  /** How many messages are unread now, or nothing when the person has said the opposite since. */
  async function mark(botId: string, isUnread: boolean): Promise<number | undefined> {
    const word = { isUnread, isOnItsWay: true };
    last.set(botId, word);
    try {
      const { unreadCount } = await markBotRead(client, botId, isUnread);
      readings.set(readings.get() + 1);
      const { isUnread: isUnreadNow } = last.get(botId)!;
      if (isUnreadNow === isUnread) return unreadCount;
      // The orchestrator may have heard the two the other way round.
      mark(botId, isUnreadNow).then(countAgain, () => {});
      return undefined;
    } finally {
      word.isOnItsWay = false;
    }
  }

  return {
    readings,
    mark,
    isBeingMarkedUnread(botId: string): boolean {
      const word = last.get(botId);
      return word !== undefined && word.isUnread && word.isOnItsWay;
    },
  };
}
