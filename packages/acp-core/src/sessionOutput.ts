// What a session with a coding agent tells: while it runs, and at its end.
import type {
  ConnectorCommandRecord,
  LocalConnectorHarnessId,
  LocalConnectorReportMode,
} from '@tovrane/shared/connectors';

export type AcpSessionStatus = 'completed' | 'incomplete' | 'cancelled' | 'failed';

export interface AcpSessionOutput {
  status: AcpSessionStatus;
  stopReason?: string;
  /** Null when the agent never opened a session. */
  acpSessionId: string | null;
  agentName?: string;
  reportMode: LocalConnectorReportMode;
  summary: string;
  filesChanged: string[];
  commandsRun: ConnectorCommandRecord[];
  steps: number;
  durationMs: number;
  transcriptExcerpt?: string;
  diffExcerpt?: string;
  error?: { code: string; message: string };
}

export interface AcpStepEvent {
  kind: 'step';
  acpSessionId: string;
  step: number;
  toolKind: string;
  toolName: string;
  title: string;
  target?: string;
  file?: string;
  filesChangedCount: number;
}

export type AcpProgressEvent =
  | AcpStepEvent
  | {
      kind: 'started';
      acpSessionId: string;
      harness: LocalConnectorHarnessId;
      agentName?: string;
      cwd: string;
    }
  | {
      kind: 'waiting_local_permission';
      acpSessionId: string;
      toolCallId: string;
      title: string;
      toolKind: string;
    }
  | {
      kind: 'resumed';
      acpSessionId: string;
      toolCallId: string;
      outcome: 'selected' | 'cancelled';
    }
  | {
      kind: 'finished';
      acpSessionId: string;
      status: AcpSessionStatus;
      steps: number;
      durationMs: number;
      filesChangedCount: number;
    };
