// Makes the connector's frames fit the contract: the orchestrator refuses a frame with
// one text too long, and what a task did would be lost with it.
import type { AcpProgressEvent, AcpSessionOutput } from '@tovrane/acp-core/sessionOutput';
import { sanitizeOneLine, truncateText } from '@tovrane/acp-core/reportBounds';
import {
  CONNECTOR_PROTOCOL_VERSION,
  type ConnectorHelloFrame,
  type ConnectorTaskProgressFrame,
  type ConnectorTaskResultFrame,
} from '@tovrane/shared/connectors';
import type { GitHandoff } from './gitHandoff';

const MAX_VERSION_CHARS = 64;
const MAX_WORKSPACE_NAME_CHARS = 200;
const MAX_HOST_NAME_CHARS = 120;
const MAX_ID_CHARS = 128;
const MAX_AGENT_NAME_CHARS = 120;
const MAX_KIND_CHARS = 64;
const MAX_TITLE_CHARS = 200;
/** Longer ones are left out: a path that was cut leads elsewhere. */
const MAX_PATH_CHARS = 512;
const MAX_BRANCH_CHARS = 256;
const MAX_FILES = 500;
const MAX_COMMANDS = 200;
const MAX_ERROR_CHARS = 2000;

export function helloFrame({
  cliVersion,
  workspaceName,
  hostName,
  ...connector
}: Omit<ConnectorHelloFrame, 'type' | 'protocolVersion'>): ConnectorHelloFrame {
  return {
    type: 'connector.hello',
    protocolVersion: CONNECTOR_PROTOCOL_VERSION,
    cliVersion: cliVersion.slice(0, MAX_VERSION_CHARS),
    workspaceName: workspaceName.slice(0, MAX_WORKSPACE_NAME_CHARS),
    hostName: hostName.slice(0, MAX_HOST_NAME_CHARS) || 'localhost',
    ...connector,
  };
}

export function mapProgressUpdate(
  sessionId: string,
  event: AcpProgressEvent,
): ConnectorTaskProgressFrame {
  const frame = {
    type: 'task.progress',
    sessionId,
    kind: event.kind,
    ...idField('acpSessionId', event.acpSessionId),
  } as const;
  switch (event.kind) {
    case 'started':
      return { ...frame, harness: event.harness, ...agentNameField(event.agentName) };
    case 'step':
      return {
        ...frame,
        step: event.step,
        toolKind: event.toolKind.slice(0, MAX_KIND_CHARS),
        toolName: event.toolName,
        title: event.title,
        ...(event.target && { target: sanitizeOneLine(event.target, MAX_TITLE_CHARS) }),
        ...(event.file && event.file.length <= MAX_PATH_CHARS && { file: event.file }),
        filesChangedCount: event.filesChangedCount,
      };
    case 'waiting_local_permission':
      return {
        ...frame,
        ...idField('toolCallId', event.toolCallId),
        title: event.title,
        toolKind: event.toolKind.slice(0, MAX_KIND_CHARS),
      };
    case 'resumed':
      return {
        ...frame,
        ...idField('toolCallId', event.toolCallId),
        permissionOutcome: event.outcome,
      };
    case 'finished':
      return {
        ...frame,
        status: event.status,
        step: event.steps,
        durationMs: event.durationMs,
        filesChangedCount: event.filesChangedCount,
      };
  }
}

export function resultFrame(
  sessionId: string,
  output: AcpSessionOutput,
  { gitBranch, headSha }: GitHandoff,
): ConnectorTaskResultFrame {
  const { acpSessionId, agentName, error } = output;
  return {
    type: 'task.result',
    sessionId,
    status: output.status,
    acpSessionId: acpSessionId?.slice(0, MAX_ID_CHARS) || null,
    ...agentNameField(agentName),
    reportMode: output.reportMode,
    summary: output.summary,
    filesChanged: output.filesChanged
      .filter((file) => file.length <= MAX_PATH_CHARS)
      .slice(0, MAX_FILES),
    commandsRun: output.commandsRun.slice(0, MAX_COMMANDS),
    steps: output.steps,
    durationMs: output.durationMs,
    ...(gitBranch && gitBranch.length <= MAX_BRANCH_CHARS && { gitBranch }),
    ...(headSha && { headSha }),
    ...(output.transcriptExcerpt && { transcriptExcerpt: output.transcriptExcerpt }),
    ...(output.diffExcerpt && { diffExcerpt: output.diffExcerpt }),
    ...(error && {
      error: { code: error.code, message: truncateText(error.message, MAX_ERROR_CHARS) },
    }),
  };
}

const idField = <Name extends string>(name: Name, id: string) =>
  (id ? { [name]: id.slice(0, MAX_ID_CHARS) } : {}) as { [Key in Name]?: string };

const agentNameField = (agentName: string | undefined) =>
  agentName?.trim() ? { agentName: sanitizeOneLine(agentName, MAX_AGENT_NAME_CHARS) } : {};
