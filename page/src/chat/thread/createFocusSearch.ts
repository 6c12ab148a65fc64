import type { PeerExchangeFocus } from '../../messages/transcriptRow';

/** What somebody wants to see in the conversation. */
export interface ConversationFocus {
  messageId: string | null;
  /** Counts while there is no message. */
  exchange: PeerExchangeFocus | null;
}

export const NO_FOCUS: ConversationFocus = { messageId: null, exchange: null };

const MAX_FOCUS_PAGES = 20;

/** Decides, page by page, how long to go back for something that isn't loaded. */
export function createFocusSearch() {
  let key: string | null = null;
  let pages = 0;

  return {
    /** "missing" comes once for each thing looked for. */
    next(
      { messageId, exchange }: ConversationFocus,
      history: { hasOlder: boolean; isFound: boolean },
    ): 'wait' | 'load' | 'missing' {
      const wanted =
        messageId ??
        (exchange && `${exchange.botId} ${exchange.timestamp} ${exchange.excerpt.slice(0, 24)}`);
      if (wanted !== key) {
        key = wanted;
        pages = 0;
      }
      if (wanted === null || history.isFound || pages > MAX_FOCUS_PAGES) return 'wait';
      if (!history.hasOlder || pages === MAX_FOCUS_PAGES) {
        pages = Number.POSITIVE_INFINITY;
        return 'missing';
      }
      pages += 1;
      return 'load';
    },
  };
}
