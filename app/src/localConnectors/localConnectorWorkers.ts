// The worker processes of the connectors that run, and what each last reported.
import type { MessageToWorker } from '@tovrane/acp-core/workerMessages';
import type { LocalConnectorView } from '@tovrane/shared/bridge';
import type { LocalConnectorHarnessId } from '@tovrane/shared/connectors';
import { WorkerMessageSchema, type WorkerMessage } from './localConnectorMessages';
import type { WorkerHandle } from './localConnectorPorts';
import type { LocalConnectorPrompts } from './localConnectorPrompts';
import type { LocalConnectorEntry } from './localConnectorStore';
import type { ConnectorEnvironment } from './shellEnvironment';

export interface LocalConnectorWorkersOptions {
  workerPath: string;
  appVersion: string;
  forkWorker: (workerPath: string, env: Record<string, string>) => WorkerHandle;
  prompts: LocalConnectorPrompts;
  onNotifyPrompt: (title: string, body: string) => void;
  onStateChanged: () => void;
}

interface ConnectorRuntime {
  handle: WorkerHandle;
  connectorId: string;
  connectorName: string;
  state: Exclude<LocalConnectorView['state'], 'paused'>;
}

type StateMessage = Extract<WorkerMessage, { type: 'state' }>;

export function createLocalConnectorWorkers({
  workerPath,
  appVersion,
  forkWorker,
  prompts,
  onNotifyPrompt,
  onStateChanged,
}: LocalConnectorWorkersOptions) {
  const runtimes = new Map<string, ConnectorRuntime>();
  // Both outlive the worker that reported them.
  const lastErrors = new Map<string, string>();
  const lastHarnesses = new Map<string, LocalConnectorHarnessId[]>();
  let expected = new Set<string>();

  function removeRuntime(connectorId: string): void {
    runtimes.delete(connectorId);
    prompts.removeOf(connectorId);
  }

  function stop(connectorId: string): void {
    const runtime = runtimes.get(connectorId);
    if (!runtime) return;
    removeRuntime(connectorId);
    stopWorker(runtime.handle);
  }

  /** Stops the connector with nothing left to complain about. */
  function pause(connectorId: string): void {
    expected.delete(connectorId);
    stop(connectorId);
    lastErrors.delete(connectorId);
  }

  function receiveState(message: StateMessage, runtime: ConnectorRuntime): void {
    const { connectorId } = runtime;
    if (message.harnesses) lastHarnesses.set(connectorId, message.harnesses);
    switch (message.state) {
      case 'connecting':
      case 'online':
      case 'busy':
      case 'reconnecting':
        runtime.state = message.state === 'connecting' ? 'starting' : message.state;
        if (message.error) lastErrors.set(connectorId, message.error);
        else lastErrors.delete(connectorId);
        break;
      case 'error':
        runtime.state = 'error';
        lastErrors.set(connectorId, message.error ?? 'Connection error');
        // A worker that could not even start would idle until the application quits.
        if (message.permanent) stop(connectorId);
        break;
      case 'stopped':
        removeRuntime(connectorId);
        break;
    }
    onStateChanged();
  }

  function receive(message: WorkerMessage, runtime: ConnectorRuntime): void {
    const { connectorId, connectorName } = runtime;
    switch (message.type) {
      case 'state':
        receiveState(message, runtime);
        break;
      case 'confirm_task': {
        const { type: kind, requestId, request } = message;
        prompts.add({ kind, requestId, connectorId, connectorName, ...request });
        onNotifyPrompt(
          `Tovrane task from ${request.botName}`,
          `Confirm local task in ${request.workspaceName}`,
        );
        break;
      }
      case 'request_permission': {
        const { type: kind, requestId, request } = message;
        prompts.add({ kind, requestId, connectorId, connectorName, ...request });
        onNotifyPrompt('Local harness permission required', request.title);
        break;
      }
      case 'prompt_cancelled':
        prompts.remove(message.requestId);
        break;
    }
  }

  return {
    isRunning: (connectorId: string) => runtimes.has(connectorId),

    statusOf(connectorId: string): Pick<LocalConnectorView, 'state' | 'harnesses' | 'error'> {
      const error = lastErrors.get(connectorId);
      const stateAtRest = error === undefined ? 'paused' : 'error';
      const state = expected.has(connectorId) ? 'starting' : stateAtRest;
      return {
        state: runtimes.get(connectorId)?.state ?? state,
        harnesses: lastHarnesses.get(connectorId) ?? [],
        ...(error !== undefined && { error }),
      };
    },

    /** These will be started soon, and no others. */
    expect(connectorIds: readonly string[]): void {
      expected = new Set(connectorIds);
      for (const id of expected) if (!runtimes.has(id)) lastErrors.delete(id);
    },

    /** Replaces the connector's worker, if it has one. */
    start(entry: LocalConnectorEntry, env: ConnectorEnvironment): void {
      const { connectorId, name: connectorName, directory, serverUrl, token } = entry;
      pause(connectorId);
      const handle = forkWorker(workerPath, env);
      const runtime: ConnectorRuntime = { handle, connectorId, connectorName, state: 'starting' };
      runtimes.set(connectorId, runtime);
      onStateChanged();

      // A worker that was stopped or replaced may still have something to say.
      const isCurrent = () => runtimes.get(connectorId) === runtime;
      handle.onMessage((value) => {
        const message = WorkerMessageSchema.safeParse(value);
        if (message.success && isCurrent()) receive(message.data, runtime);
      });
      handle.onExit((code) => {
        if (!isCurrent()) return;
        removeRuntime(connectorId);
        if (code !== 0 && !lastErrors.has(connectorId)) {
          lastErrors.set(connectorId, `Local connector exited unexpectedly (code ${code}).`);
        }
        onStateChanged();
      });
      const { reportMode, confirmInApp } = entry;
      send(handle, {
        type: 'start',
        config: {
          connectorId,
          directory,
          serverUrl,
          token,
          reportMode,
          confirmInApp,
          cliVersion: appVersion,
        },
      });
    },

    stopAll(): void {
      expected.clear();
      for (const connectorId of runtimes.keys()) stop(connectorId);
    },

    pause,

    forget(connectorId: string): void {
      pause(connectorId);
      lastHarnesses.delete(connectorId);
    },

    /** Tells why a connector doesn't run. */
    fail(connectorId: string, error: string): void {
      lastErrors.set(connectorId, error);
    },

    /** False when the connector has no worker. */
    post(connectorId: string, message: MessageToWorker): boolean {
      const runtime = runtimes.get(connectorId);
      if (runtime) send(runtime.handle, message);
      return runtime !== undefined;
    },
  };
}

function send(handle: WorkerHandle, message: MessageToWorker): void {
  handle.postMessage(message);
}

/** Doesn't wait: on its end a worker also ends the coding agent that it runs. */
function stopWorker(handle: WorkerHandle): void {
  for (const end of [() => send(handle, { type: 'stop' }), () => handle.kill()]) {
    try {
      end();
    } catch {
      // The worker is gone already.
    }
  }
}
