import type {
  ConnectorTaskProgressFrame,
  ConnectorTaskResultFrame,
} from '@tovrane/shared/connectors';

/** A coding task on someone's computer, as far as the orchestrator hears of it. */
export interface DispatchedTask {
  connectorId: string;
  sessionId: string;
  progress: readonly ConnectorTaskProgressFrame[];
  readonly isOver: boolean;
  result: Promise<ConnectorTaskResultFrame>;
  receive(frame: ConnectorTaskProgressFrame | ConnectorTaskResultFrame): void;
}

export function createDispatchedTask(connectorId: string, sessionId: string): DispatchedTask {
  const progress: ConnectorTaskProgressFrame[] = [];
  let isOver = false;
  let finish: (result: ConnectorTaskResultFrame) => void;
  const result = new Promise<ConnectorTaskResultFrame>((resolve) => (finish = resolve));
  return {
    connectorId,
    sessionId,
    progress,
    get isOver() {
      return isOver;
    },
    result,
    receive(frame) {
      if (frame.type === 'task.progress') {
        progress.push(frame);
        return;
      }
      isOver = true;
      finish(frame);
    },
  };
}
