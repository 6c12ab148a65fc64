/** How far a coding task is; each report takes the place of the one before it. */
export interface CodingTaskProgress {
  toolCallId: string;
  kind: 'started' | 'step' | 'waiting_local_permission' | 'resumed' | 'finished';
  step: number;
  /** 0 when the task has no limit. */
  maxSteps: number;
  filesChangedCount: number;
  modelLabel?: string;
  toolName?: string;
  target?: string;
  action?: string;
  file?: string;
  status?: string;
  /** The paired folder that the task works in. */
  connectorName?: string;
  permissionToolCallId?: string;
  title?: string;
  toolKind?: string;
  outcome?: 'selected' | 'cancelled';
}
