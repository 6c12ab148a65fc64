import { expect, test, vi } from 'vitest';
import { resolveChatEndpoint } from '../chatEndpoint';
import { createChatSession } from './createChatSession';
import { createRunAnnouncer } from './createRunAnnouncer';

/** Imports without types: Node's would be offered to the whole page. */
const { startOrchestrator } = await ((name: string) => import(name))('@tovrane/orchestrator/start');

test('talks to a running orchestrator: an answer, an approval, a lost connection', async () => {
  const orchestrator = await startOrchestrator();
  orchestrator.chat.pace(0.02);
  const credentials = {
    orchestratorBaseUrl: orchestrator.url,
    orchestratorToken: orchestrator.account.signIn(),
  };
  const open = () => {
    const session = createChatSession({
      endpoint: async () => resolveChatEndpoint(credentials, 'bot-ada'),
      threadId: orchestrator.crew.threadOf('bot-ada').id,
      runs: createRunAnnouncer(),
    });
    session.start();
    return session;
  };
  const session = open();
  const now = session.getSnapshot;
  const until = (expectation: () => void) =>
    vi.waitFor(expectation, { interval: 5, timeout: 15_000 });
  const rest = () => until(() => expect(now().facts.generating).toBe(false));
  const last = () => now().messages.at(-1)?.content;
  try {
    await session.sendMessage('Please send them an email');
    await until(() => expect(now().interrupts).toHaveLength(1));
    await rest();
    now().interrupts[0]?.resolveInterrupt({ approved: true });
    await until(() => expect(last()).toMatch(/^It’s on its way.*when they do\.$/));
    await rest();
    expect(now().interrupts).toEqual([]);

    await session.sendMessage('What if the connection goes?');
    await until(() => expect(last()).toMatch(/You shouldn’t have noticed anything\.$/));
    await rest();
    expect(now().facts.error).toBeNull();

    // What was streamed is what the history has.
    const reopened = open();
    await until(() => expect(reopened.getSnapshot().messages).not.toEqual([]));
    const said = ({ id, role, content }: { id: string; role: string; content?: unknown }) => ({
      id,
      role,
      content,
    });
    expect(reopened.getSnapshot().messages.map(said)).toEqual(now().messages.map(said));
    reopened.dispose();
  } finally {
    session.dispose();
    await orchestrator.close();
  }
});
