import type { BotStatus } from '@tovrane/shared/enums';
import type { BotGroup } from '@tovrane/shared/models';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { ScreenControlStatePayload } from '@tovrane/shared/seat-control';
import type { ApiFailure } from '../api/apiFailure';
import type { BotRecording } from './recordings';

type ByBot<Value> = ReadonlyMap<string, Value>;

/** What the page knows of the person's crew. Only `crewReducer` makes a new one. */
export interface CrewState {
  /** In the orchestrator's order. */
  readonly bots: readonly BotWithSandbox[];
  readonly botsStatus: 'idle' | 'loading' | 'ready' | 'error';
  readonly botsError: ApiFailure | null;
  readonly groups: readonly BotGroup[];
  /** The bot whose conversation is open. */
  readonly viewedBotId: string | null;
  readonly unreadByBot: ByBot<number>;
  readonly activityByBot: ByBot<BotActivity>;
  readonly errorByBot: ByBot<BotError>;
  readonly wakeByBot: ByBot<ComputerWake>;
  readonly seatControlByBot: ByBot<ScreenControlStatePayload>;
  readonly recordingByBot: ByBot<BotRecording>;
  readonly work: WorkRevisions;
  /** Which task each of the newest revisions was about, the latest last; null where it could be any. */
  readonly taskNews: readonly (string | null)[];
  /** Grows with every change of a local connector: whoever lists them fetches again. */
  readonly connectorsVersion: number;
}

/** A bot at work, since when by the page's clock. */
export interface BotActivity {
  startedAt: number;
  status?: Extract<BotStatus, 'THINKING' | 'ACTING'>;
}

interface BotError {
  code: string;
  message: string;
}

/** A bot's computer being started, or why that failed. */
export type ComputerWake = { kind: 'waking' } | { kind: 'capacity' | 'failed'; message: string };

/** Each grows when its list may have changed. Whoever shows the list fetches it again. */
export interface WorkRevisions {
  tasks: number;
  goals: number;
  deliverables: number;
  /** What work is filed under: the goals and projects themselves, whatever their tasks do. */
  filing: number;
}

export const INITIAL_CREW_STATE: CrewState = {
  bots: [],
  botsStatus: 'idle',
  botsError: null,
  groups: [],
  viewedBotId: null,
  unreadByBot: new Map(),
  activityByBot: new Map(),
  errorByBot: new Map(),
  wakeByBot: new Map(),
  seatControlByBot: new Map(),
  recordingByBot: new Map(),
  work: { tasks: 0, goals: 0, deliverables: 0, filing: 0 },
  taskNews: [],
  connectorsVersion: 0,
};
