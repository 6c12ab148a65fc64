// What the person can do with the connectors paired on this computer.
import { realpathSync, statSync } from 'node:fs';
import type { MessageToWorker } from '@tovrane/acp-core/workerMessages';
import type {
  DetectHarnessesAnswer,
  LocalConnectorAnswer,
  LocalConnectorError,
  LocalConnectorListAnswer,
  LocalConnectorPrompt,
  LocalConnectorUnpairAnswer,
  LocalConnectorView,
} from '@tovrane/shared/bridge';
import { z } from '@tovrane/shared/zod';
import { NotBlankSchema } from '../credentials/credentialBag';
import { detectLocalHarnesses } from './detectLocalHarnesses';
import { PromptAnswerSchema, type PromptAnswer } from './localConnectorMessages';
import { createLocalConnectorPrompts } from './localConnectorPrompts';
import {
  LocalConnectorEntrySchema,
  type LocalConnectorEntry,
  type LocalConnectorStore,
} from './localConnectorStore';
import {
  createLocalConnectorWorkers,
  type LocalConnectorWorkersOptions,
} from './localConnectorWorkers';
import type { ConnectorEnvironment } from './shellEnvironment';

interface LocalConnectorManagerOptions extends Pick<
  LocalConnectorWorkersOptions,
  'workerPath' | 'appVersion' | 'forkWorker'
> {
  store: LocalConnectorStore;
  onStateChanged?: (connectors: LocalConnectorView[]) => void;
  /** Receives the question to show, or null when none waits. */
  onPromptChanged?: (prompt: LocalConnectorPrompt | null) => void;
  onNotifyPrompt?: (title: string, body: string) => void;
  /** Answers the folder's real path, or null when it can't be worked in. */
  validateDirectory?: (directory: string) => string | null;
}

/** Requests come from pages and may be anything. */
export interface LocalConnectorManager {
  detectHarnesses(env: ConnectorEnvironment): DetectHarnessesAnswer;
  list(): LocalConnectorListAnswer;
  pair(request: unknown, env: ConnectorEnvironment): LocalConnectorAnswer;
  start(connectorId: unknown, env: ConnectorEnvironment): LocalConnectorAnswer;
  pause(connectorId: unknown): LocalConnectorAnswer;
  update(request: unknown, env: ConnectorEnvironment): LocalConnectorAnswer;
  unpair(connectorId: unknown): LocalConnectorUnpairAnswer;
  currentPrompt(): LocalConnectorPrompt | null;
  respondPrompt(response: unknown): boolean;
  /** Shows those as connecting that `startAutoConnect` will start once it's known whose they are. */
  awaitAutoConnect(): void;
  /** Those of somebody else, who was signed in before, must not run. */
  startAutoConnect(env: ConnectorEnvironment, isOwn?: (connectorId: string) => boolean): void;
  stopAll(): void;
}

const PairRequestSchema = LocalConnectorEntrySchema.omit({ autoStart: true });
const UpdateRequestSchema = z.looseObject({ connectorId: z.string() });
const ChangesSchema = LocalConnectorEntrySchema.pick({
  reportMode: true,
  confirmInApp: true,
  token: true,
}).partial();

const failure = (code: LocalConnectorError['code']): LocalConnectorError => ({
  status: 'error',
  code,
});

export function createLocalConnectorManager({
  store,
  onStateChanged = () => {},
  onPromptChanged = () => {},
  onNotifyPrompt = () => {},
  validateDirectory = defaultValidateDirectory,
  ...workerOptions
}: LocalConnectorManagerOptions): LocalConnectorManager {
  const prompts = createLocalConnectorPrompts(onPromptChanged);
  const workers = createLocalConnectorWorkers({
    ...workerOptions,
    prompts,
    onNotifyPrompt,
    onStateChanged: announceStates,
  });

  function viewOf(entry: LocalConnectorEntry): LocalConnectorView {
    const { token: _, ...settings } = entry;
    return { ...settings, ...workers.statusOf(settings.connectorId) };
  }

  function list(): LocalConnectorListAnswer {
    const stored = store.list();
    if (stored.status !== 'ok') return stored;
    return { status: 'ok', connectors: stored.connectors.map(viewOf) };
  }

  function announceStates(): void {
    const listed = list();
    if (listed.status === 'ok') onStateChanged(listed.connectors);
  }

  function find(connectorId: string) {
    const stored = store.list();
    if (stored.status !== 'ok') return failure(stored.code);
    const entry = stored.connectors.find((candidate) => candidate.connectorId === connectorId);
    return entry ? ({ status: 'ok', entry } as const) : failure('NOT_FOUND');
  }

  function findNamed(connectorId: unknown) {
    const id = NotBlankSchema.safeParse(connectorId);
    return id.success ? find(id.data) : failure('INVALID_INPUT');
  }

  /** Stores the entry, lets `apply` act on it and answers how the connector stands then. */
  function save(entry: LocalConnectorEntry, apply: () => void): LocalConnectorAnswer {
    const saved = store.upsert(entry);
    if (saved.status !== 'saved') return failure(saved.code);
    apply();
    const { setAside } = saved;
    return { status: 'ok', connector: viewOf(entry), ...(setAside && { setAside }) };
  }

  const saveAndStart = (entry: LocalConnectorEntry, env: ConnectorEnvironment) =>
    save(entry, () => workers.start(entry, env));

  return {
    detectHarnesses: (env) => ({ status: 'ok', harnesses: detectLocalHarnesses({ env }) }),

    list,

    pair(value, env) {
      const request = PairRequestSchema.safeParse(value);
      if (!request.success) return failure('INVALID_INPUT');
      const directory = validateDirectory(request.data.directory);
      if (directory === null) return failure('INVALID_DIRECTORY');
      const entry = {
        ...request.data,
        connectorId: request.data.connectorId.trim(),
        name: request.data.name.trim(),
        directory,
        autoStart: true,
      };
      return saveAndStart(entry, env);
    },

    start(connectorId, env) {
      const found = findNamed(connectorId);
      if (found.status !== 'ok') return found;
      const directory = validateDirectory(found.entry.directory);
      if (directory === null) return failure('INVALID_DIRECTORY');
      return saveAndStart({ ...found.entry, directory, autoStart: true }, env);
    },

    pause(connectorId) {
      const found = findNamed(connectorId);
      if (found.status !== 'ok') return found;
      // First of all, so that it stops even when that can't be stored.
      workers.pause(found.entry.connectorId);
      const answer = save({ ...found.entry, autoStart: false }, () => {});
      announceStates();
      return answer;
    },

    update(value, env) {
      const request = UpdateRequestSchema.safeParse(value);
      if (!request.success) return failure('INVALID_INPUT');
      const found = find(request.data.connectorId);
      if (found.status !== 'ok') return found;
      const changes = ChangesSchema.safeParse(value);
      if (!changes.success) return failure('INVALID_INPUT');
      const { entry } = found;
      const updated: LocalConnectorEntry = {
        ...entry,
        reportMode: changes.data.reportMode ?? entry.reportMode,
        confirmInApp: changes.data.confirmInApp ?? entry.confirmInApp,
        token: changes.data.token ?? entry.token,
      };
      const shouldRun = entry.autoStart || workers.isRunning(entry.connectorId);
      return shouldRun && validateDirectory(entry.directory) !== null
        ? saveAndStart(updated, env)
        : save(updated, announceStates);
    },

    unpair(value) {
      const connectorId = NotBlankSchema.safeParse(value);
      if (!connectorId.success) return failure('INVALID_INPUT');
      workers.forget(connectorId.data);
      const removal = store.remove(connectorId.data);
      announceStates();
      return removal.status === 'saved' ? { status: 'ok' } : failure(removal.code);
    },

    currentPrompt: prompts.head,

    respondPrompt(value) {
      const answer = PromptAnswerSchema.safeParse(value);
      if (!answer.success) return false;
      const { requestId, kind } = answer.data;
      const prompt = prompts.find(requestId);
      // An answer of the wrong kind leaves the question for a proper one.
      if (prompt?.kind !== kind) return false;
      prompts.remove(requestId);
      return workers.post(prompt.connectorId, replyOf(answer.data));
    },

    awaitAutoConnect() {
      const stored = store.list();
      if (stored.status !== 'ok') return;
      workers.expect(
        stored.connectors
          .filter(({ autoStart }) => autoStart)
          .map(({ connectorId }) => connectorId),
      );
      announceStates();
    },

    startAutoConnect(env, isOwn = () => true) {
      workers.expect([]);
      const stored = store.list();
      if (stored.status !== 'ok') return;
      for (const entry of stored.connectors) {
        if (!isOwn(entry.connectorId)) {
          workers.pause(entry.connectorId);
          continue;
        }
        if (!entry.autoStart || workers.isRunning(entry.connectorId)) continue;
        if (validateDirectory(entry.directory) === null) {
          workers.fail(entry.connectorId, 'Folder no longer exists on this computer.');
          continue;
        }
        try {
          workers.start(entry, env);
        } catch {
          // Nobody waits for an answer here, and the sign-in must not fail with it.
          workers.fail(entry.connectorId, 'Connection error');
        }
      }
      announceStates();
    },

    stopAll() {
      workers.stopAll();
      announceStates();
    },
  };
}

function replyOf(answer: PromptAnswer): MessageToWorker {
  const { requestId } = answer;
  if (answer.kind === 'confirm_task') {
    return { type: 'confirm_response', requestId, approved: answer.approved };
  }
  const { outcome, optionId } = answer;
  const isChoice = outcome === 'selected' && optionId !== undefined;
  return {
    type: 'permission_response',
    requestId,
    decision: isChoice ? { outcome, optionId } : { outcome: 'cancelled' },
  };
}

function defaultValidateDirectory(directory: string): string | null {
  try {
    const real = realpathSync.native(directory);
    return statSync(real).isDirectory() ? real : null;
  } catch {
    return null;
  }
}
