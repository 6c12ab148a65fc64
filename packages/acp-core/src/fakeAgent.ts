// An agent in this process, for what the test agent never does.
import {
  agent,
  type AgentContext,
  type AgentRequestHandlersByMethod,
  methods,
  ndJsonStream,
} from '@agentclientprotocol/sdk';
import { TransformStream } from 'node:stream/web';
import { type AcpSessionInput, runAcpSession } from './runAcpSession';
import type { AcpProgressEvent } from './sessionOutput';

type Turn = AgentRequestHandlersByMethod['session/prompt'];

/** Runs a session whose agent greets and then does what the turn says. */
export async function runWithAgent(turn: Turn, input: Partial<AcpSessionInput> = {}) {
  const toAgent = new TransformStream<Uint8Array>();
  const fromAgent = new TransformStream<Uint8Array>();
  const events: AcpProgressEvent[] = [];
  agent()
    .onRequest(methods.agent.initialize, () => ({
      protocolVersion: 1,
      authMethods: [{ id: 'login', name: 'Sign in', description: 'Run `agent login`' }],
    }))
    .onRequest(methods.agent.session.new, async ({ client }) => {
      await say(client, 'ours', 'Hello.');
      return { sessionId: 'ours' };
    })
    .onRequest(methods.agent.session.prompt, turn)
    .connect(ndJsonStream(fromAgent.writable, toAgent.readable));
  const output = await runAcpSession({
    transport: { readable: fromAgent.readable, writable: toAgent.writable },
    cwd: '/shop',
    prompt: 'Tidy up.',
    onProgress: (event) => events.push(event),
    ...input,
  });
  return { output, events };
}

export const say = (client: AgentContext, sessionId: string, text: string) =>
  client.notify(methods.client.session.update, {
    sessionId,
    update: { sessionUpdate: 'agent_message_chunk', content: { type: 'text', text } },
  });
