// One coding task, from its dispatch to its result.
import type { ChildProcessWithoutNullStreams } from 'node:child_process';
import { setTimeout as wait } from 'node:timers/promises';
import { createChildProcessTransport } from '@tovrane/acp-core/agentTransport';
import type { Environment } from '@tovrane/acp-core/executables';
import { harnessEnvironment } from '@tovrane/acp-core/harnessEnvironment';
import { type HarnessCommand, resolveHarnessCommand } from '@tovrane/acp-core/harnesses';
import { failureText } from '@tovrane/acp-core/localPaths';
import { computeLocalTaskPayloadHash } from '@tovrane/acp-core/payloadHash';
import { errorMessageOf, runAcpSession } from '@tovrane/acp-core/runAcpSession';
import type { AcpProgressEvent, AcpSessionOutput } from '@tovrane/acp-core/sessionOutput';
import type {
  LocalPermissionRequest,
  LocalTaskConfirmation,
  PermissionDecision,
  RunningAgent,
} from '@tovrane/acp-core/workerMessages';
import type {
  ConnectorTaskDispatchFrame,
  ConnectorTaskResultFrame,
  LocalConnectorHarnessId,
  LocalConnectorReportMode,
} from '@tovrane/shared/connectors';
import { timerDelay } from '@tovrane/shared/timer-delay';
import { readGitHandoffInfo } from './gitHandoff';
import { endHarness, startHarness, type StartedHarness } from './harnessProcess';
import { resultFrame } from './connectorFrames';
import { type ConfinedCwd, resolveConfinedCwd } from './workspace';

const MAX_STDERR_TAIL_BYTES = 4096;
const QUOTED_TAIL_CHARS = 300;
const STDERR_DRAIN_MS = 250;
const NO_REASON = /^(?:internal error)?$/i;

/** What the person has set for the tasks of a connector, and how they are asked. */
export interface TaskOptions {
  cliVersion: string;
  /** Real path of the paired folder. */
  workspaceRoot: string;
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
  /** Learns the agent that runs, and null when it has ended. */
  onAgent?: (agent: RunningAgent | null) => void;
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

type Ending = Pick<AcpSessionOutput, 'status' | 'summary' | 'error'>;

/** Never fails: without a result the connector would stay busy for good. */
export async function runTask(
  options: TaskOptions,
  run: TaskRun,
): Promise<ConnectorTaskResultFrame> {
  const startedAt = performance.now();
  const { sessionId } = run.frame;
  const { reportMode } = options;
  const end = (ending: Ending) =>
    resultWithoutSession({ sessionId, reportMode, startedAt, ...ending });
  try {
    return await attemptTask(options, run, end);
  } catch (failure) {
    const message = failureText(run.folder.absoluteCwd, errorMessageOf(failure));
    const error = { code: 'ACP_SESSION_FAILED', message };
    return end({ status: 'failed', summary: '', error });
  }
}

async function attemptTask(
  options: TaskOptions,
  run: TaskRun,
  end: (ending: Ending) => ConnectorTaskResultFrame,
): Promise<ConnectorTaskResultFrame> {
  const { harness } = run.frame;
  const refusal = (await refusalOf(options, run)) ?? lossOfFolder(options, run);
  if (refusal) return end(refusal);

  let command: HarnessCommand;
  try {
    command =
      options.resolveHarness?.(harness) ?? resolveHarnessCommand(harness, options.customCommand);
  } catch (failure) {
    const message = errorMessageOf(failure);
    const error = { code: 'HARNESS_UNAVAILABLE', message };
    return end({ status: 'failed', summary: message, error });
  }
  let started: StartedHarness;
  try {
    started = startHarness(command.command, command.args, {
      cwd: run.folder.absoluteCwd,
      env: harnessEnvironment(options.baseEnv ?? process.env),
    });
  } catch (failure) {
    throw new Error(launchFailureText(command, failure), { cause: failure });
  }
  const { child } = started;
  let launchFailure: string | undefined;
  child.on('error', (failure) => (launchFailure = launchFailureText(command, failure)));
  const stderr = followStderr(child, options);
  const output = await followHarness(options, run, started);
  await Promise.race([stderr.ended, wait(STDERR_DRAIN_MS)]);
  const lastWords = failureText(run.folder.absoluteCwd, stderr.tail());
  const error = explained(output, launchFailure, lastWords);
  const git = await readGitHandoffInfo(run.folder.absoluteCwd);
  return resultFrame(run.frame.sessionId, { ...output, error }, git);
}

/** Makes sure that the task is the one that was approved, and that the person wants it. */
async function refusalOf(
  { workspaceName, reportMode, trustServerApprovals, confirmTask }: TaskOptions,
  { frame, folder, connectorId, abortController: { signal } }: TaskRun,
): Promise<Ending | undefined> {
  const { botId, botName, harness, prompt, verifyCommand } = frame;
  const relativeCwd = folder.normalizedRelative;
  const payload = { botId, relativeCwd, harness, prompt, verifyCommand };
  if (
    connectorId !== undefined &&
    computeLocalTaskPayloadHash({ ...payload, connectorId }) !== frame.payloadHash
  ) {
    return {
      status: 'failed',
      summary: 'Task payload hash mismatch between orchestrator and connector CLI.',
      error: {
        code: 'PAYLOAD_HASH_MISMATCH',
        message: 'Dispatched task payload hash did not match computed local hash.',
      },
    };
  }
  const request: LocalTaskConfirmation = {
    botName,
    workspaceName,
    relativeCwd,
    harness,
    reportMode,
    prompt,
    ...(verifyCommand && { verifyCommand }),
  };
  const isApproved = trustServerApprovals || (await confirmTask(request, signal));
  if (signal.aborted) {
    return { status: 'cancelled', summary: 'Local task was cancelled before launch.' };
  }
  if (isApproved) return undefined;
  return {
    status: 'failed',
    summary: 'Task was declined in the local terminal.',
    error: {
      code: 'LOCAL_TASK_DECLINED',
      message: 'Operator declined this task in the local terminal.',
    },
  };
}

/** While the question stood, a link may have taken the place of the folder that it was about. */
function lossOfFolder(
  { workspaceRoot }: TaskOptions,
  { folder: { normalizedRelative, absoluteCwd } }: TaskRun,
): Ending | undefined {
  let message = `Requested folder "${normalizedRelative}" is not the one that the task was approved for.`;
  try {
    const now = resolveConfinedCwd(workspaceRoot, normalizedRelative);
    if (now.absoluteCwd === absoluteCwd) return undefined;
  } catch (failure) {
    message = errorMessageOf(failure);
  }
  return { status: 'failed', summary: message, error: { code: 'INVALID_CWD', message } };
}

/** From the agent's start to its end. */
async function followHarness(
  options: TaskOptions,
  { frame, folder: { absoluteCwd }, abortController, onProgress }: TaskRun,
  { child, taskId }: StartedHarness,
): Promise<AcpSessionOutput> {
  const { pid: processId } = child;
  const tellAgent = () => options.onAgent?.(processId === undefined ? null : { processId, taskId });
  const deadline = setTimeout(
    () => abortController.abort(),
    timerDelay(frame.maxDurationMs),
  ).unref();
  tellAgent();
  try {
    return await runAcpSession({
      transport: createChildProcessTransport(child, endHarness),
      cwd: absoluteCwd,
      prompt: promptWithVerification(frame),
      harnessId: frame.harness,
      reportMode: options.reportMode,
      clientInfo: { name: 'tovrane-connect', version: options.cliVersion },
      abortSignal: abortController.signal,
      onProgress(event) {
        // Told again: what was started may have been a script that started the agent in its place.
        if (event.kind === 'started') tellAgent();
        onProgress(event);
      },
      onPermissionRequest: options.requestPermission,
    });
  } finally {
    clearTimeout(deadline);
    await endHarness(child);
    options.onAgent?.(null);
  }
}

const launchFailureText = ({ command }: HarnessCommand, failure: unknown): string =>
  `Failed to launch "${command}": ${errorMessageOf(failure)}`;

function promptWithVerification({
  prompt,
  verifyCommand = '',
}: ConnectorTaskDispatchFrame): string {
  return verifyCommand.trim()
    ? `${prompt}\n\nVerification command to run before finishing: ${verifyCommand}`
    : prompt;
}

/** An agent that fails says why on its standard error, if anywhere. */
function explained(
  { status, error }: AcpSessionOutput,
  launchFailure: string | undefined,
  lastWords: string,
): AcpSessionOutput['error'] {
  if (!error) return undefined;
  if (launchFailure) return { ...error, message: launchFailure };
  const quoted = lastWords.slice(-QUOTED_TAIL_CHARS);
  // Some agents log the answer that they have given. Where it names no reason, the log may.
  const isRepeated = !NO_REASON.test(error.message) && lastWords.includes(error.message);
  if (!quoted || status !== 'failed' || isRepeated) return error;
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
    tail = (tail + text).slice(-MAX_STDERR_TAIL_BYTES);
  });
  const ended = new Promise<void>((resolve) => stderr.once('close', resolve));
  return { ended, tail: () => tail };
}

/** The result of a task that never got as far as a session with the agent. */
export function resultWithoutSession({
  sessionId,
  reportMode,
  startedAt,
  ...ending
}: Ending &
  Pick<ConnectorTaskResultFrame, 'sessionId' | 'reportMode'> & {
    startedAt: number;
  }): ConnectorTaskResultFrame {
  const nothingDone = { acpSessionId: null, filesChanged: [], commandsRun: [], steps: 0 };
  const durationMs = Math.round(performance.now() - startedAt);
  return resultFrame(sessionId, { ...nothingDone, ...ending, reportMode, durationMs }, {});
}
