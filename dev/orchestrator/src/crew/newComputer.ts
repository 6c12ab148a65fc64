import type { Sandbox } from '@tovrane/shared/models';
import { newId } from '../state/newId';
import type { State } from '../state/state';

export function newComputer({ person }: State, fields: Partial<Sandbox> = {}): Sandbox {
  return {
    id: newId('computer'),
    userId: person.id,
    sessionId: null,
    containerId: null,
    state: 'STOPPED',
    widthPx: 1280,
    heightPx: 800,
    vncPort: null,
    cdpPort: null,
    bridgePort: null,
    lastStartedAt: null,
    lastError: null,
    lastActiveAt: null,
    keepRunningUntil: null,
    ...fields,
  };
}
