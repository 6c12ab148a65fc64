/*
 * Answers GET /health with fixed values for the services and the current state of the bots'
 * computers.
 */
import { serve } from '../http/endpoint';
import type { Area, Services } from './area';

export function health({ state, edition }: Services): Area {
  const endpoint = serve('GET /health', () => ({
    status: 'ok' as const,
    version: 'dev',
    edition,
    db: true,
    redis: true,
    docker: true,
    sandboxes: state.bots.all.flatMap((bot) => {
      const computer = state.computers.find(bot.sandboxId);
      // An empty array makes flatMap leave out a bot without a computer.
      if (!computer) return [];
      return { botId: bot.id, state: computer.state, healthy: computer.lastError === null };
    }),
  }));
  return { endpoints: [{ ...endpoint, open: true }] };
}
