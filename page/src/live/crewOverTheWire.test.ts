import { expect, test, vi } from 'vitest';
import { ApiClient } from '../api/ApiClient';
import { createCrewController } from './createCrewController';

/** Imports without types: Node's would be offered to the whole page. */
const fromNode = (name: string) => import(name);
const { startOrchestrator } = await fromNode('@tovrane/orchestrator/start');
const { WebSocket: NodeSocket } = await fromNode('ws');

test('the crew follows a running orchestrator, and is right again after a lost connection', async () => {
  const orchestrator = await startOrchestrator();
  const credentials = {
    orchestratorBaseUrl: orchestrator.url,
    orchestratorToken: orchestrator.account.signIn(),
  };
  const tokenProvider = async () => credentials;
  const controller = createCrewController({
    client: new ApiClient({ credentialsProvider: tokenProvider }),
    tokenProvider,
    wait: async () => {},
    webSocketFactory: (url) => new NodeSocket(url),
  });
  const crew = controller.state.get;
  const ada = () => crew().bots.find(({ id }) => id === 'bot-ada');
  const until = (expectation: () => void) =>
    vi.waitFor(expectation, { interval: 5, timeout: 15_000 });
  const stop = controller.start();
  try {
    await until(() => expect(controller.connection.get().status).toBe('connected'));
    await until(() => expect(crew().botsStatus).toBe('ready'));
    orchestrator.crew.setStatus('bot-ada', 'ACTING');
    await until(() => expect(ada()?.status).toBe('ACTING'));

    orchestrator.socket.drop();
    orchestrator.crew.setStatus('bot-ada', 'IDLE');
    await until(() => expect(ada()?.status).toBe('IDLE'));

    orchestrator.crew.post('bot-pax', { content: 'Look at this.', fromBotId: 'bot-ada' });
    await until(() => expect(crew().unreadByBot.get('bot-pax')).toBeGreaterThan(0));
    expect(await controller.saveBot('bot-ada', { name: 'Ada L.' })).toMatchObject({ ok: true });
    expect(ada()?.name).toBe('Ada L.');
  } finally {
    stop();
    await orchestrator.close();
  }
});
