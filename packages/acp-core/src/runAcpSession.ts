import {
  client,
  type ClientConnection,
  type InitializeRequest,
  methods,
  ndJsonStream,
  PROTOCOL_VERSION,
  type RequestPermissionRequest,
  type RequestPermissionResponse,
} from '@agentclientprotocol/sdk';
import type { LocalConnectorHarnessId, LocalConnectorReportMode } from '@tovrane/shared/connectors';
import type { AcpTransport } from './agentTransport';
import { normalizePermissionRequest, withUpdate } from './permissionRequest';
import type { AcpProgressEvent, AcpSessionOutput, AcpSessionStatus } from './sessionOutput';
import { AcpSessionProjector } from './sessionProjector';
import type { LocalPermissionRequest, PermissionDecision } from './workerMessages';

export const DEFAULT_CANCEL_GRACE_MS = 5000;
const DEFAULT_CLIENT_INFO = { name: 'tovrane-acp', version: '0.1.0' };
const SESSION_FAILED = 'ACP_SESSION_FAILED';
const CANCELLED: PermissionDecision = { outcome: 'cancelled' };

export interface AcpSessionInput {
  transport: AcpTransport;
  /** Absolute. Paths are reported relative to it. */
  cwd: string;
  prompt: string;
  harnessId?: LocalConnectorHarnessId;
  reportMode?: LocalConnectorReportMode;
  clientInfo?: { name: string; version: string };
  abortSignal?: AbortSignal;
  onProgress?: (event: AcpProgressEvent) => void;
  /** Left out, the agent is allowed nothing that it asks for. */
  onPermissionRequest?: (
    request: LocalPermissionRequest,
    signal: AbortSignal,
  ) => Promise<PermissionDecision>;
  /** How long the agent may take to stop by itself. */
  cancelGraceMs?: number;
}

/** Runs one prompt with a coding agent, from its first word to its end. Never fails. */
export async function runAcpSession({
  transport,
  cwd,
  prompt,
  harnessId = 'custom',
  reportMode = 'summary',
  clientInfo = DEFAULT_CLIENT_INFO,
  abortSignal,
  onProgress = () => {},
  onPermissionRequest,
  cancelGraceMs = DEFAULT_CANCEL_GRACE_MS,
}: AcpSessionInput): Promise<AcpSessionOutput> {
  const startedAt = performance.now();
  const projector = new AcpSessionProjector(cwd, reportMode);
  const closeTransport = async (isFinished = false) =>
    transport.close?.(isFinished).catch(() => {});
  let acpSessionId: string | null = null;
  let agentName: string | undefined;

  const finalize = (
    status: AcpSessionStatus,
    more?: Pick<AcpSessionOutput, 'stopReason' | 'error'>,
  ): AcpSessionOutput => {
    const durationMs = performance.now() - startedAt;
    return projector.finalize({ status, acpSessionId, agentName, durationMs, ...more });
  };

  if (abortSignal?.aborted) {
    await closeTransport();
    return finalize('cancelled');
  }

  const permissionAbort = new AbortController();
  const calls = new Map<string, ReturnType<typeof withUpdate>>();

  async function answerPermission(
    params: RequestPermissionRequest,
    requestSignal: AbortSignal,
  ): Promise<RequestPermissionResponse> {
    if (!onPermissionRequest || abortSignal?.aborted || requestSignal.aborted) {
      return { outcome: CANCELLED };
    }
    const { toolCall } = params;
    const request = normalizePermissionRequest(cwd, {
      ...params,
      toolCall: withUpdate(calls.get(toolCall.toolCallId), toolCall),
    });
    const { acpSessionId, toolCallId, title, toolKind } = request;
    onProgress({ kind: 'waiting_local_permission', acpSessionId, toolCallId, title, toolKind });
    const signal = AbortSignal.any([requestSignal, permissionAbort.signal]);
    const decision = await onPermissionRequest(request, signal).catch(() => CANCELLED);
    const isOffered =
      decision.outcome === 'selected' &&
      request.options.some(({ optionId }) => optionId === decision.optionId);
    const outcome = isOffered ? decision : CANCELLED;
    onProgress({ kind: 'resumed', acpSessionId, toolCallId, outcome: outcome.outcome });
    return { outcome };
  }

  const connection = client({ name: clientInfo.name })
    .onNotification(methods.client.session.update, ({ params }) => {
      // An agent may have sessions besides this one, with other people's work in them.
      if (acpSessionId !== null && params.sessionId !== acpSessionId) return;
      const { update } = params;
      if (update.sessionUpdate === 'tool_call' || update.sessionUpdate === 'tool_call_update') {
        calls.set(update.toolCallId, withUpdate(calls.get(update.toolCallId), update));
      }
      const step = projector.apply(params.sessionId, update);
      if (step) onProgress(step);
    })
    .onRequest(methods.client.session.requestPermission, ({ params, signal }) =>
      answerPermission(params, signal),
    )
    .connect(ndJsonStream(transport.writable, transport.readable));

  let graceTimer: NodeJS.Timeout | undefined;
  const abort = () => {
    permissionAbort.abort();
    if (acpSessionId !== null) cancelSession(connection, acpSessionId);
    graceTimer = setTimeout(() => {
      connection.close(new Error('ACP session cancel grace period elapsed'));
      void closeTransport();
    }, cancelGraceMs).unref();
  };
  abortSignal?.addEventListener('abort', abort, { once: true });

  let output: AcpSessionOutput;
  try {
    const introduction: InitializeRequest = {
      protocolVersion: PROTOCOL_VERSION,
      clientCapabilities: {},
      clientInfo,
    };
    const agent = await connection.agent.request(methods.agent.initialize, introduction);
    agentName = agent.agentInfo?.name || undefined;
    const session = await connection.agent.request(methods.agent.session.new, {
      cwd,
      mcpServers: [],
    });
    acpSessionId = session.sessionId;
    onProgress({
      kind: 'started',
      acpSessionId,
      harness: harnessId,
      ...(agentName && { agentName }),
      cwd,
    });
    if (abortSignal?.aborted) cancelSession(connection, acpSessionId);
    const turn = connection.agent.request(methods.agent.session.prompt, {
      sessionId: acpSessionId,
      prompt: [{ type: 'text', text: prompt }],
    });
    // Agents disregard a cancel that comes before there is anything to cancel.
    if (abortSignal?.aborted) cancelSession(connection, acpSessionId);
    const { stopReason } = await turn;
    const status = abortSignal?.aborted ? 'cancelled' : mapStopReason(stopReason);
    output = finalize(status, { stopReason });
  } catch (failure) {
    const message = connection.signal.aborted
      ? 'ACP agent closed the connection unexpectedly.'
      : errorMessageOf(failure);
    output = abortSignal?.aborted
      ? finalize('cancelled')
      : finalize('failed', { error: { code: SESSION_FAILED, message } });
  }

  clearTimeout(graceTimer);
  abortSignal?.removeEventListener('abort', abort);
  permissionAbort.abort();
  const isFinished = !abortSignal?.aborted && !connection.signal.aborted;
  connection.close();
  await closeTransport(isFinished);

  if (acpSessionId !== null) {
    const { status, steps, durationMs, filesChanged } = output;
    const filesChangedCount = filesChanged.length;
    onProgress({ kind: 'finished', acpSessionId, status, steps, durationMs, filesChangedCount });
  }
  return output;
}

function cancelSession(connection: ClientConnection, sessionId: string): void {
  connection.agent.notify(methods.agent.session.cancel, { sessionId }).catch(() => {});
}

/** Agents invent reasons of their own: with an unknown one the work may not be done. */
export function mapStopReason(stopReason: string): AcpSessionStatus {
  if (stopReason === 'end_turn') return 'completed';
  return stopReason === 'cancelled' ? 'cancelled' : 'incomplete';
}

export function errorMessageOf(failure: unknown): string {
  return failure instanceof Error ? failure.message : String(failure);
}
