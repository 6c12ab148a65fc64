// Each pair shows what reading a frame costs beside decoding its text.
import { figure, workOf } from '@tovrane/tools/figures';
import { parseServerFrame } from './ws';

const toolCall = {
  type: 'tool-call',
  toolName: 'browser_open',
  input: { url: 'https://example.com/report', tabs: [1, 2, 3], wait: true },
  output: { ok: true, text: 'The page shows the report of March. '.repeat(3) },
};
/**
 * The large case. All twenty parts are one object in memory, but the JSON text writes each out in
 * full, so the decoded frame holds twenty separate copies.
 */
const message = {
  id: 'm1',
  conversationId: 'c1',
  author: 'BOT',
  fromBotId: 'scout',
  content: 'Here is the report you asked for. '.repeat(10),
  parts: Array.from({ length: 20 }, () => toolCall),
  stopReason: 'stop',
  chainId: null,
  hopCount: 0,
  createdAt: '2026-03-01T10:00:00.000Z',
  attachments: [],
};

for (const [type, payload] of [
  ['bot.status', { botId: 'scout', status: 'THINKING' }],
  ['message.created', message],
  ['error', { code: 'UNKNOWN', message: 'It failed.', detail: toolCall }],
] as const) {
  // Built once, outside the measured work. Its wire version equals `WIRE_VERSION`, so the frame
  // passes the version check and is read in full.
  const text = JSON.stringify({
    id: '7b0f7a0a-4d7a-4a57-9d0a-0d3c7f6f9a11',
    type,
    botId: 'scout',
    ts: 1_772_359_200_000,
    wireVersion: 2,
    payload,
  });
  const decoded: unknown = JSON.parse(text);
  // A refused frame could return early and make the figure look better than reading really is.
  if (!parseServerFrame(decoded).ok) throw new Error(`The ${type} frame does not parse.`);

  figure(`${type}: its text decoded`, {}, () => workOf(() => JSON.parse(text)));
  figure(`${type}: read as a frame`, {}, () => workOf(() => parseServerFrame(decoded)));
}
