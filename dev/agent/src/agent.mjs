// A coding agent that does as it is told, one instruction a line. The README lists them.
import { spawn } from 'node:child_process';
import { readFile, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { Readable, Writable } from 'node:stream';
import { setTimeout as wait } from 'node:timers/promises';
import { agent, methods, ndJsonStream, PROTOCOL_VERSION } from '@agentclientprotocol/sdk';

const { session } = methods.client;
let folder = process.cwd();
let calls = 0;
let isStubborn = false;
/** @type {AbortController | undefined} */
let turn;

process.on('SIGTERM', () => {
  if (!isStubborn) process.exit();
});

agent({ name: 'Test agent' })
  .onRequest(methods.agent.initialize, async () => {
    // Starting takes real agents seconds.
    await wait(Number(process.env.TOVRANE_AGENT_START_MS ?? 0));
    return {
      protocolVersion: PROTOCOL_VERSION,
      agentCapabilities: {},
      agentInfo: { name: 'Test agent', version: '1.0.0' },
    };
  })
  .onRequest(methods.agent.session.new, ({ params }) => {
    folder = params.cwd;
    return { sessionId: `session-${process.pid}` };
  })
  .onNotification(methods.agent.session.cancel, () => {
    if (!isStubborn) turn?.abort();
  })
  .onRequest(methods.agent.session.prompt, async ({ params, client }) => {
    turn = new AbortController();
    const { signal } = turn;
    const work = { client, sessionId: params.sessionId, signal };
    const lines = params.prompt.flatMap((block) =>
      block.type === 'text' ? block.text.split('\n') : [],
    );
    let understood = 0;
    for (const line of lines) {
      if (signal.aborted) break;
      const [, word = '', rest = ''] = /^(\w+) ?(.*)$/.exec(line.trim()) ?? [];
      const follow = instructions[word];
      if (!follow) continue;
      understood += 1;
      const stopReason = await follow(work, rest);
      if (stopReason) return { stopReason };
    }
    if (!understood) await say(work, 'I only understand the instructions of a test agent.');
    if (!signal.aborted) return { stopReason: 'end_turn' };
    await say(work, 'I was cancelled.');
    return { stopReason: 'cancelled' };
  })
  .connect(ndJsonStream(Writable.toWeb(process.stdout), Readable.toWeb(process.stdin)));

/** Each may answer with the reason to stop for. */
const instructions = {
  say,

  async edit(work, rest) {
    const [, count] = /^(\d+) files$/.exec(rest) ?? [];
    if (count) {
      for (let number = 1; number <= count; number += 1) await edit(work, `file-${number}.txt`, '');
      return;
    }
    const [, file = '', text = ''] = /^(\S+) ?(.*)$/.exec(rest) ?? [];
    await edit(work, file, `${text}\n`);
  },

  /** As real agents do: what the call is about comes later, and the question repeats none of it. */
  async write(work, rest) {
    const [, file = '', text = ''] = /^(\S+) ?(.*)$/.exec(rest) ?? [];
    const target = path.resolve(folder, file);
    const newText = `${text}\n`;
    const oldText = await readFile(target, 'utf8').catch(() => null);
    const toolCallId = await announceCall(work, 'Write', {
      title: `Write ${target}`,
      kind: 'edit',
      rawInput: { file_path: target, content: newText },
      locations: [{ path: target }],
      content: [{ type: 'diff', path: target, oldText, newText }],
    });
    if (!(await isAllowed(work, { toolCallId, title: 'Edit files' }))) return 'end_turn';
    await writeFile(target, newText);
    await update(work, { sessionUpdate: 'tool_call_update', toolCallId, status: 'completed' });
  },

  /** In a group of its own, without waiting for its end. */
  async start(work, command) {
    const call = { title: command, kind: 'execute', rawInput: { command } };
    const toolCallId = await announceCall(work, 'Terminal', call);
    spawn(command, { cwd: folder, shell: true, stdio: 'ignore', detached: true }).unref();
    await update(work, { sessionUpdate: 'tool_call_update', toolCallId, status: 'completed' });
  },

  async run(work, command) {
    const toolCallId = await beginCall(work, { title: command, kind: 'execute' });
    const child = spawn(command, { cwd: folder, shell: true, stdio: 'ignore' });
    const status = await new Promise((resolve) => {
      child.once('exit', (code) => resolve(code === 0 ? 'completed' : 'failed'));
      work.signal.addEventListener('abort', () => child.kill());
    });
    await update(work, { sessionUpdate: 'tool_call_update', toolCallId, status });
  },

  async ask(work, title) {
    const toolCallId = `call-${++calls}`;
    if (await isAllowed(work, { toolCallId, title, kind: 'execute' })) return;
    await say(work, `I was not allowed to ${title}.`);
    return 'end_turn';
  },

  print(_, text) {
    process.stdout.write(`${text}\n`);
  },

  complain(_, text) {
    process.stderr.write(`${text}\n`);
  },

  async hang({ signal }) {
    const forever = setInterval(() => {}, 1000);
    await new Promise((resolve) => signal.addEventListener('abort', resolve));
    clearInterval(forever);
  },

  ignore() {
    isStubborn = true;
  },

  stop: (_, reason) => reason,

  crash() {
    process.exit(3);
  },
};

async function edit(work, file, newText) {
  const target = path.resolve(folder, file);
  const oldText = await readFile(target, 'utf8').catch(() => null);
  const toolCallId = await beginCall(work, {
    title: `Edit ${file}`,
    kind: 'edit',
    locations: [{ path: target }],
  });
  await writeFile(target, newText);
  await update(work, {
    sessionUpdate: 'tool_call_update',
    toolCallId,
    status: 'completed',
    content: [{ type: 'diff', path: target, oldText, newText }],
  });
}

async function isAllowed(work, toolCall) {
  const { outcome } = await work.client.request(session.requestPermission, {
    sessionId: work.sessionId,
    toolCall,
    options: [
      { optionId: 'yes', name: 'Allow', kind: 'allow_once' },
      { optionId: 'no', name: 'Reject', kind: 'reject_once' },
    ],
  });
  return outcome.optionId === 'yes' || work.signal.aborted;
}

async function announceCall(work, title, details) {
  const call = { title, kind: details.kind, status: 'pending', rawInput: {} };
  const toolCallId = await beginCall(work, call);
  await update(work, { sessionUpdate: 'tool_call_update', toolCallId, ...details });
  return toolCallId;
}

async function beginCall(work, call) {
  const toolCallId = `call-${++calls}`;
  await update(work, { sessionUpdate: 'tool_call', toolCallId, status: 'in_progress', ...call });
  return toolCallId;
}

async function say(work, text) {
  await update(work, {
    sessionUpdate: 'agent_message_chunk',
    messageId: `message-${++calls}`,
    content: { type: 'text', text },
  });
}

const update = ({ client, sessionId }, change) =>
  client.notify(session.update, { sessionId, update: change });
