// One coding task, from its dispatch to its result.
import type { ChildProcessWithoutNullStreams } from 'node:child_process';
import { setTimeout as wait } from 'node:timers/promises';
import { createChildProcessTransport } from '@tovrane/acp-core/agentTransport';
import type { Environment } from '@tovrane/acp-core/executables';
import { harnessEnvironment } from '@tovrane/acp-core/harnessEnvironment';
import { type HarnessCommand, resolveHarnessCommand } from '@tovrane/acp-core/harnesses';
import { computeLocalTaskPayloadHash } from '@tovrane/acp-core/payloadHash';
import { errorMessageOf, runAcpSession } from '@tovrane/acp-core/runAcpSession';
import type { AcpProgressEvent, AcpSessionOutput } from '@tovrane/acp-core/sessionOutput';
import type {
  LocalPermissionRequest,
  LocalTaskConfirmation,
  PermissionDecision,
} from '@tovrane/acp-core/workerMessages';
import type {
  ConnectorTaskDispatchFrame,
  ConnectorTaskResultFrame,
  LocalConnectorHarnessId,
  LocalConnectorReportMode,
} from '@tovrane/shared/connectors';
import { readGitHandoffInfo } from './gitHandoff';
import { endHarness, startHarness } from './harnessProcess';
import { resultFrame } from './connectorFrames';
import { timerDelay } from './timerDelay';
import type { ConfinedCwd } from './workspace';

const STDERR_TAIL_CHARS = 4096;
const QUOTED_TAIL_CHARS = 300;
const STDERR_DRAIN_MS = 250;

/** What the person has set for the tasks of a connector, and how they are asked. */
export interface TaskOptions {
  cliVersion: string;
  workspaceName: string;
  reportMode: LocalConnectorReportMode;
  /** Tasks start without asking the person. */
  trustServerApprovals: boolean;
  confirmTask: (request: LocalTaskConfirmation, signal: AbortSignal) => Promise<boolean>;
  requestPermission: (
    request: LocalPermissionRequest,
    signal: AbortSignal,
  ) => Promise<PermissionDecision>;
  baseEnv?: Environment;
  resolveHarness?: (id: LocalConnectorHarnessId) => HarnessCommand;
  /** The command line of the "custom" harness. */
  customCommand?: string;
  /** Copies what the agent writes to its standard error to the connector's own. */
  verbose?: boolean;
  onHarnessStderr?: (text: string) => void;
}

interface TaskRun {
  frame: ConnectorTaskDispatchFrame;
  folder: ConfinedCwd;
  /** Unknown until the orchestrator has said it. */
  connectorId: string | undefined;
  /** Every way to end the task early goes through it. */
  abortController: AbortController;
  onProgress: (event: AcpProgressEvent) => void;
}

export async function runTask(
  options: TaskOptions,
  { frame, folder, connectorId, abortController, onProgress }: TaskRun,
): Promise<ConnectorTaskResultFrame> {
  const startedAt = performance.now();
  const { sessionId, botId, botName, harness, prompt, verifyCommand } = frame;
  const { reportMode } = options;
  const { signal } = abortController;
  const relativeCwd = folder.normalizedRelative;
  const end = (
    status: ConnectorTaskResultFrame['status'],
    summary: string,
    error?: ConnectorTaskResultFrame['error'],
  ) => resultWithoutSession({ sessionId, reportMode, startedAt, status, summary, error });

  const payload = { botId, relativeCwd, harness, prompt, verifyCommand };
  if (
    connectorId !== undefined &&
    computeLocalTaskPayloadHash({ ...payload, connectorId }) !== frame.payloadHash
  ) {
    return end('failed', 'Task payload hash mismatch between orchestrator and connector CLI.', {
      code: 'PAYLOAD_HASH_MISMATCH',
      message: 'Dispatched task payload hash did not match computed local hash.',
    });
  }

  const request: LocalTaskConfirmation = {
    botName,
    workspaceName: options.workspaceName,
    relativeCwd,
    harness,
    reportMode,
    prompt,
    ...(verifyCommand && { verifyCommand }),
  };
  const isApproved = options.trustServerApprovals || (await options.confirmTask(request, signal));
  if (signal.aborted) return end('cancelled', 'Local task was cancelled before launch.');
  if (!isApproved) {
    return end('failed', 'Task was declined in the local terminal.', {
      code: 'LOCAL_TASK_DECLINED',
      message: 'Operator declined this task in the local terminal.',
    });
  }

  let command: HarnessCommand;
  try {
    command =
      options.resolveHarness?.(harness) ?? resolveHarnessCommand(harness, options.customCommand);
  } catch (failure) {
    const message = errorMessageOf(failure);
    return end('failed', message, { code: 'HARNESS_UNAVAILABLE', message });
  }

  const launchFailed = (failure: unknown) =>
    `Failed to launch "${command.command}": ${errorMessageOf(failure)}`;
  let child: ChildProcessWithoutNullStreams;
  try {
    child = startHarness(command.command, command.args, {
      cwd: folder.absoluteCwd,
      env: harnessEnvironment(options.baseEnv ?? process.env),
    });
  } catch (failure) {
    const message = launchFailed(failure);
    return end('failed', '', { code: 'ACP_SESSION_FAILED', message });
  }
  let launchFailure: string | undefined;
  child.once('error', (failure) => (launchFailure = launchFailed(failure)));
  const stderr = followStderr(child, options);

  const deadline = setTimeout(
    () => abortController.abort(),
    timerDelay(frame.maxDurationMs),
  ).unref();
  const output = await runAcpSession({
    transport: createChildProcessTransport(child, endHarness),
    cwd: folder.absoluteCwd,
    prompt: promptWithVerification(prompt, verifyCommand),
    harnessId: harness,
    reportMode,
    clientInfo: { name: 'tovrane-connect', version: options.cliVersion },
    abortSignal: signal,
    onProgress,
    onPermissionRequest: options.requestPermission,
  });
  clearTimeout(deadline);

  await Promise.race([stderr.ended, wait(STDERR_DRAIN_MS)]);
  const git = await readGitHandoffInfo(folder.absoluteCwd);
  return resultFrame(
    sessionId,
    { ...output, error: explained(output, launchFailure, stderr.tail()) },
    git,
  );
}

function promptWithVerification(prompt: string, verifyCommand = ''): string {
  return verifyCommand.trim()
    ? `${prompt}\n\nVerification command to run before finishing: ${verifyCommand}`
    : prompt;
}

/** An agent that fails says why on its standard error, if anywhere. */
function explained(
  { status, error }: AcpSessionOutput,
  launchFailure: string | undefined,
  stderrTail: string,
): AcpSessionOutput['error'] {
  if (!error) return undefined;
  if (launchFailure) return { ...error, message: launchFailure };
  const quoted = stderrTail.trim().slice(-QUOTED_TAIL_CHARS);
  if (!quoted || status !== 'failed') return error;
  return { ...error, message: `${error.message} (${quoted})` };
}

/** Reads from the start: what isn't read in time is lost, and a full pipe stops the agent. */
function followStderr(
  { stderr }: ChildProcessWithoutNullStreams,
  { verbose, onHarnessStderr }: TaskOptions,
) {
  let tail = '';
  stderr.setEncoding('utf8').on('data', (text: string) => {
    onHarnessStderr?.(text);
    if (verbose) process.stderr.write(text);
    tail = (tail + text).slice(-STDERR_TAIL_CHARS);
  });
  const ended = new Promise<void>((resolve) => stderr.once('close', resolve));
  return { ended, tail: () => tail };
}

/** The result of a task that never got as far as a session with the agent. */
export function resultWithoutSession({
  startedAt,
  error,
  ...outcome
}: Pick<ConnectorTaskResultFrame, 'sessionId' | 'status' | 'reportMode' | 'summary' | 'error'> & {
  startedAt: number;
}): ConnectorTaskResultFrame {
  return {
    type: 'task.result',
    ...outcome,
    acpSessionId: null,
    filesChanged: [],
    commandsRun: [],
    steps: 0,
    durationMs: Math.round(performance.now() - startedAt),
    ...(error && { error }),
  };
}
