import { isFree } from './conversationState';
import type { SendingThread } from './createMessageSender';
import { BUSY_CODES } from './session/chatFailure';
import type { OutgoingMessage, SendResult } from './thread/createChatThread';

/** A bot whose conversation is closed can't be seen to be free: it is asked again. */
const ASK_AGAIN_MS = 5000;

export const isRefusedAsBusy = (result: SendResult): boolean =>
  result.kind === 'failed' && BUSY_CODES.has(result.failure?.code ?? '');

/**
 * What was spoken can't go back into a field. A busy bot refuses it: then it waits, and goes out as
 * soon as the bot is free, in the order in which it was said.
 */
export function createSpokenMessages(
  latestOf: (own: SendingThread) => SendingThread,
  onSettled: () => void,
) {
  const waiting = new Map<string, Promise<SendResult>>();

  async function sendWhenFree(own: SendingThread, message: OutgoingMessage): Promise<SendResult> {
    for (;;) {
      const thread = latestOf(own);
      const result = await thread.send(message);
      if (!isRefusedAsBusy(result)) return result;
      await becomesFree(thread);
    }
  }

  return {
    /** Whatever is written waits for what was spoken before. */
    isWaiting: (botId: string): boolean => waiting.has(botId),

    async send(own: SendingThread, message: OutgoingMessage): Promise<SendResult> {
      const { botId } = own;
      const before = waiting.get(botId);
      const sent = (async () => {
        await before;
        return sendWhenFree(own, message);
      })();
      waiting.set(botId, sent);
      const result = await sent;
      if (waiting.get(botId) === sent) {
        waiting.delete(botId);
        onSettled();
      }
      return result;
    },
  };
}

export function becomesFree(thread: SendingThread): Promise<void> {
  return new Promise((resolve) => {
    const done = () => {
      clearTimeout(timer);
      stopFollowing();
      resolve();
    };
    const timer = setTimeout(done, ASK_AGAIN_MS);
    const stopFollowing = thread.state.subscribe(() => isFree(thread.state.get()) && done());
  });
}
