/*
 * Runs real shell programs as agents and checks that the guard ends them, while the workers are
 * fakes that the tests drive by hand. A test lets a worker report an agent, then makes it exit or
 * kills it, and watches the program's exit and the messages let through. Each test has its own
 * temporary folder for the record of running agents, so none sees what another left. The programs
 * rely on a POSIX shell and its signals.
 */
import { spawn } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { existsSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { signalGroup, taskEnvironment } from '@tovrane/acp-core/processGroup';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createAgentGuard } from './agentGuard';
import { processMark } from './processMark';

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(path.join(tmpdir(), 'tovrane-agents-'));
});
afterEach(() => rmSync(folder, { recursive: true }));

/** A program that ends only when it is made to. */
async function startStubbornProgram(taskId = '') {
  // The trap ignores SIGTERM, so the program outlasts a polite request to end. The echo comes
  // after the trap and tells that it is in place.
  const script = 'trap "" TERM; echo; while :; do sleep 0.1; done';
  // Two that start at the same moment are told from each other by their commands.
  const program = spawn('sh', ['-c', script, taskId], {
    detached: true,
    env: { ...process.env, ...taskEnvironment(taskId) },
  });
  // Without this wait a signal could arrive before the trap is set and end the program too early.
  await once(program.stdout, 'data');
  // Listening for the exit starts here, before a test can cause it. The promise gives the exit
  // code and the signal, so a killed program yields [null, 'SIGKILL'].
  return { processId: program.pid!, ended: once(program, 'exit') };
}

/**
 * Keeps each forked worker in order of creation. Its says and exits do nothing until the guard
 * subscribes; then they are replaced by the guard's own listeners.
 */
function startGuard() {
  const workers: {
    says(message: unknown): void;
    exits(code: number): void;
    received: unknown[];
  }[] = [];
  const guard = createAgentGuard({
    recordPath: path.join(folder, 'agents.json'),
    forkWorker() {
      const worker = { says() {}, exits() {}, received: [] as unknown[] };
      workers.push(worker);
      return {
        postMessage: (message) => void worker.received.push(message),
        onMessage: (listener) => void Object.assign(worker, { says: listener }),
        onExit: (listener) => void Object.assign(worker, { exits: listener }),
        kill() {},
      };
    },
  });
  return { guard, workers };
}

it('lets a new worker begin when the agent of the last one has ended', async () => {
  const { guard, workers } = startGuard();
  guard.forkWorker('worker.js', {});
  const agent = await startStubbornProgram();
  workers[0]!.says({
    type: 'agent',
    agent: { processId: agent.processId, taskId: randomUUID() },
  });
  // The exit must come before the next fork, because a new worker waits only for the endings that
  // are known when it is forked.
  workers[0]!.exits(1);

  guard.forkWorker('worker.js', {}).postMessage('start');
  // The agent ignores SIGTERM and should still be running after 100 ms, so the message has to be
  // held back.
  await wait(100);
  expect(workers[1]!.received).toEqual([]);
  await agent.ended;
  await vi.waitFor(() => expect(workers[1]!.received).toEqual(['start']));
  // The record is removed, not left as an empty list, once no agent remains.
  expect(existsSync(path.join(folder, 'agents.json'))).toBe(false);
});

it('leaves no command of an agent to run on when the application can’t wait any longer', async () => {
  const { guard, workers } = startGuard();
  const taskId = randomUUID();
  // Both carry the same task id but lead groups of their own, so signalling the agent's group
  // alone would miss the command.
  const [agent, command] = [await startStubbornProgram(taskId), await startStubbornProgram(taskId)];
  const worker = guard.forkWorker('worker.js', {});
  workers[0]!.says({ type: 'agent', agent: { processId: agent.processId, taskId } });
  worker.kill();
  // The fake worker never reports its exit, so this waits out the guard's limit of 2000 ms before
  // the remaining groups are killed.
  await guard.endAll();
  const killed = [null, 'SIGKILL'];
  expect(await Promise.all([agent.ended, command.ended])).toEqual([killed, killed]);
});

it('ends what an earlier run has left, and no other program with the same number', async () => {
  const [left, command] = [randomUUID(), randomUUID()];
  const programs = [left, command, randomUUID()].map((taskId) => startStubbornProgram(taskId));
  const [agent, orphan, other] = await Promise.all(programs);
  // The second entry pairs this mark with the number of another program. The mismatch must spare
  // that program, while the entry's task id still leads to the orphan.
  const mark = await processMark(agent!.processId);
  writeFileSync(
    path.join(folder, 'agents.json'),
    JSON.stringify([
      [agent!.processId, mark, left],
      // Of this one's agent only a command is left, which leads a group of its own.
      [other!.processId, mark, command],
    ]),
  );
  const { guard } = startGuard();
  await Promise.all([agent!.ended, orphan!.ended, guard.endAll()]);
  // True means there was still a group to signal, so the program had survived. The signal also
  // cleans it up.
  expect(signalGroup({ pid: other!.processId }, 'SIGKILL')).toBe(true);
});
