// What the main process and a connector worker say to each other over the
// worker's message port. Either end may outlive the other: both leave alone what
// they don't understand.
import type { ActionDetails, PermissionOption } from '@tovrane/shared/bridge';
import type { LocalConnectorHarnessId, LocalConnectorReportMode } from '@tovrane/shared/connectors';

export type MessageToWorker =
  /** The first message, and the only one of its kind in a worker's life. */
  | { type: 'start'; config: WorkerConfig }
  /** The worker's process is ended right after it, maybe before it could read this. */
  | { type: 'stop' }
  | { type: 'confirm_response'; requestId: string; approved: boolean }
  | { type: 'permission_response'; requestId: string; decision: PermissionDecision }
  /** As browsers name them: "PROXY proxy.example:3128; DIRECT". */
  | { type: 'proxies'; requestId: string; proxies: string };

export interface WorkerConfig {
  connectorId: string;
  directory: string;
  serverUrl: string;
  token: string;
  reportMode: LocalConnectorReportMode;
  confirmInApp: boolean;
  cliVersion?: string;
  /** How long a task outlives its connection. */
  disconnectGraceMs?: number;
}

export type PermissionDecision =
  | { outcome: 'selected'; optionId: string }
  | { outcome: 'cancelled' };

export type MessageFromWorker =
  | ConnectorStateMessage
  | { type: 'confirm_task'; requestId: string; request: LocalTaskConfirmation }
  | { type: 'request_permission'; requestId: string; request: LocalPermissionRequest }
  /** The question needs no answer any more. */
  | { type: 'prompt_cancelled'; requestId: string }
  /** Which proxies lead to this address? */
  | { type: 'find_proxies'; requestId: string; url: string }
  /**
   * The coding agent that runs now; null once it has ended. When the worker is gone, the main
   * process ends what is left of its task.
   */
  | { type: 'agent'; agent: RunningAgent | null };

export interface RunningAgent {
  processId: number;
  /** By it all is found that the agent has started. */
  taskId: string;
}

interface ConnectorStateMessage extends ConnectorStateReport {
  type: 'state';
  /** Those found on this computer, in the order of their table. */
  harnesses?: LocalConnectorHarnessId[];
}

export interface ConnectorStateReport {
  state: 'connecting' | 'online' | 'busy' | 'reconnecting' | 'error' | 'stopped';
  /** With "error", and with "reconnecting" once that has failed again and again. */
  error?: string;
  /** The connector has given up and won't connect again by itself. */
  permanent?: true;
}

/** Stands in place of a state's error; the page has its own words for it. */
export const NO_HARNESSES_FOUND = 'NO_HARNESSES_FOUND';

export interface LocalTaskConfirmation {
  botName: string;
  workspaceName: string;
  /** Within the paired folder; "." for that folder itself. */
  relativeCwd: string;
  harness: LocalConnectorHarnessId;
  reportMode: LocalConnectorReportMode;
  prompt: string;
  verifyCommand?: string;
}

export interface LocalPermissionRequest extends ActionDetails {
  acpSessionId: string;
  toolCallId: string;
  /** One short line, which the orchestrator is told, too. */
  title: string;
  toolKind: string;
  /** As the orchestrator may know them. */
  locations: string[];
  options: PermissionOption[];
}
