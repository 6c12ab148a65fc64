// What each event of the self-update client makes of the offer that pages show.
import type { UpdateState } from '@tovrane/shared/bridge';
import { isRecord } from '../isRecord';

export const UPDATER_EVENTS = [
  'update-available',
  'update-not-available',
  'download-progress',
  'update-downloaded',
  'error',
] as const;
export type UpdaterEvent = (typeof UPDATER_EVENTS)[number];

/** The next state, or undefined when the event changes nothing. */
export function nextUpdateState(
  state: UpdateState,
  event: UpdaterEvent,
  value: unknown,
  canInstall: boolean,
): UpdateState | undefined {
  switch (event) {
    case 'update-available': {
      const version = versionOf(value);
      if (!version) return undefined;
      if (!canInstall) return { status: 'available', version };
      // The release that already waits stays on offer.
      return state.status === 'ready' ? undefined : { status: 'downloading', version, percent: 0 };
    }
    case 'download-progress': {
      const percent = isRecord(value) ? value['percent'] : undefined;
      if (state.status !== 'downloading' || typeof percent !== 'number') return undefined;
      return { ...state, percent: Math.round(percent) };
    }
    case 'update-downloaded': {
      const version =
        versionOf(value) ?? (state.status === 'downloading' ? state.version : undefined);
      return version ? { status: 'ready', version } : undefined;
    }
    case 'update-not-available':
      return state.status === 'ready' ? undefined : { status: 'idle' };
    case 'error':
      return state.status === 'downloading' ? { status: 'idle' } : undefined;
  }
}

function versionOf(release: unknown): string | undefined {
  const version = isRecord(release) ? release['version'] : undefined;
  return typeof version === 'string' && version ? version : undefined;
}
