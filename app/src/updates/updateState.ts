// What each event of the self-update client makes of the offer that pages show.
import type { UpdateState } from '@tovrane/shared/bridge';
import { z } from '@tovrane/shared/zod';

export const UPDATER_EVENTS = [
  'update-available',
  'update-not-available',
  'download-progress',
  'update-downloaded',
  'error',
] as const;
export type UpdaterEvent = (typeof UPDATER_EVENTS)[number];

const ReleaseSchema = z.object({ version: z.string().min(1) });
const ProgressSchema = z.object({ percent: z.number() });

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
      const progress = ProgressSchema.safeParse(value);
      if (state.status !== 'downloading' || !progress.success) return undefined;
      return { ...state, percent: Math.round(progress.data.percent) };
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

const versionOf = (release: unknown): string | undefined =>
  ReleaseSchema.safeParse(release).data?.version;
