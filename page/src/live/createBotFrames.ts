import type { ServerFrame } from '@tovrane/shared/ws';

type Listener = (frame: ServerFrame) => void;

/** Hands each frame to whoever follows the bot that it names. */
export function createBotFrames() {
  const listeners = new Map<string, Set<Listener>>();
  return {
    deliver(frame: ServerFrame): void {
      // A copy: a listener may come or go while the frame is handed round.
      for (const listener of Array.from(listeners.get(frame.botId ?? '') ?? [])) listener(frame);
    },
    onBotFrames(botId: string, listener: Listener): () => void {
      const ofBot = listeners.get(botId) ?? new Set();
      listeners.set(botId, ofBot.add(listener));
      return () => {
        ofBot.delete(listener);
        if (ofBot.size === 0 && listeners.get(botId) === ofBot) listeners.delete(botId);
      };
    },
  };
}
