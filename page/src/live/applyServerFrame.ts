import type { BotStatus } from '@tovrane/shared/enums';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { SeatControlRefusalCodeSchema } from '@tovrane/shared/seat-control';
import type { MessageCreatedPayload, ServerFrame } from '@tovrane/shared/ws';
import { isOwnBotMessage, isPeerMessage } from '../messages/authorship';
import {
  callForReload,
  changeBot,
  changeComputer,
  changePreview,
  endWake,
  patched,
  setForBot,
} from './crewChanges';
import type { BotActivity, CrewState, WorkRevisions } from './crewState';
import {
  recordingFromEvent,
  recordingFromStateFrame,
  recordingIdOf,
  recordingWithSkill,
  type BotRecording,
} from './recordings';

/** The lists that a change of each kind reaches: goals count their tasks, and so on. */
const WORK_INVALIDATION = {
  'task.changed': ['tasks', 'goals'],
  'project.changed': ['tasks', 'goals', 'deliverables', 'filing'],
  'goal.changed': ['tasks', 'goals', 'deliverables', 'filing'],
  'deliverable.changed': ['deliverables', 'tasks', 'goals'],
} as const satisfies Partial<Record<ServerFrame['type'], (keyof WorkRevisions)[]>>;

/** The same state when the frame tells nothing new about the crew. */
export function applyServerFrame(known: CrewState, frame: ServerFrame): CrewState {
  const state = patched(known, { bots: botsAfter(known.bots, frame) });
  switch (frame.type) {
    case 'message.created': {
      const { payload } = frame;
      const botId = frame.botId ?? payload.fromBotId;
      if (!botId) return state;
      if (isOwnBotMessage(payload, botId)) return startActivity(state, botId);
      if (!isPeerMessage(payload, botId) || botId === state.viewedBotId) return state;
      if (isListed(known.bots, botId, payload)) return state;
      return setForBot(state, 'unreadByBot', botId, (state.unreadByBot.get(botId) ?? 0) + 1);
    }
    case 'message.deleted': {
      const { botId, cleared } = frame.payload;
      const isUnread = cleared && state.unreadByBot.has(botId);
      return isUnread ? setForBot(state, 'unreadByBot', botId, 0) : state;
    }
    case 'bot.status': {
      const { botId, status } = frame.payload;
      return isWorking(status) ? startActivity(state, botId, status) : endActivity(state, botId);
    }
    case 'run.started':
      return setForBot(state, 'errorByBot', frame.payload.botId, undefined);
    case 'error': {
      const { botId } = frame;
      const { code, message } = frame.payload;
      // A refused seat is the screen's matter; the conversation shows nothing of it.
      if (!botId || SeatControlRefusalCodeSchema.safeParse(code).success) return state;
      const next = setForBot(state, 'errorByBot', botId, { code, message });
      return code === 'SCREEN_STREAM_LOST' ? next : endActivity(next, botId);
    }
    case 'approval.resolved': {
      const { botId, approved, reason } = frame.payload;
      if (approved || !reason) return state;
      return setForBot(state, 'errorByBot', botId, { code: 'APPROVAL_REFUSED', message: reason });
    }
    case 'screen.control.state':
      return setForBot(state, 'seatControlByBot', frame.payload.botId, frame.payload);
    case 'sandbox.state':
      return frame.payload.state === 'RUNNING' ? endWake(state, frame.payload.botId) : state;
    case 'recording.event': {
      const { recordingId, counts, type } = frame.payload;
      return changeRecording(state, frame, (current) =>
        recordingFromEvent(current, recordingId, counts, type),
      );
    }
    case 'recording.state': {
      const { recordingId, state: stage } = frame.payload;
      return changeRecording(state, frame, (current) =>
        recordingFromStateFrame(current, recordingId, stage),
      );
    }
    case 'skill.compiled': {
      const { recordingId, skillId, name } = frame.payload;
      return changeRecording(state, frame, (current) =>
        recordingWithSkill(current, recordingId, skillId, name),
      );
    }
    case 'connector.status':
      return { ...state, connectorsVersion: state.connectorsVersion + 1 };
    case 'task.changed':
      return callForReload(state, WORK_INVALIDATION[frame.type], frame.payload.taskId);
    case 'project.changed':
    case 'goal.changed':
    case 'deliverable.changed':
      return callForReload(state, WORK_INVALIDATION[frame.type]);
    // Who needs these reads them elsewhere: the open conversation, and the lists that some call for.
    case 'message.attachments':
    case 'run.settled':
    case 'bots.changed':
    case 'turn.step':
    case 'approval.requested':
    case 'mcp.status':
      return state;
  }
}

/** A list may overtake the frame of a message that it has counted. */
export function isListed(
  bots: readonly BotWithSandbox[],
  botId: string,
  { createdAt }: Pick<MessageCreatedPayload, 'createdAt'>,
): boolean {
  const newest = bots.find(({ id }) => id === botId)?.thread?.preview;
  return newest ? newest.createdAt >= createdAt : false;
}

/** What a frame tells of the bots' own records. */
function botsAfter(bots: readonly BotWithSandbox[], frame: ServerFrame): readonly BotWithSandbox[] {
  switch (frame.type) {
    case 'bot.status': {
      const { botId, status } = frame.payload;
      return changeBot(bots, botId, (bot) => ({ ...bot, status }));
    }
    case 'sandbox.state': {
      const { botId, ...computer } = frame.payload;
      return changeComputer(bots, botId, computer);
    }
    case 'message.created': {
      const { author, content, createdAt } = frame.payload;
      const isSaid = author === 'USER' || author === 'BOT';
      return frame.botId && isSaid ? withSaid(bots, frame.botId, content, createdAt) : bots;
    }
    case 'run.settled': {
      const { botId, reply } = frame.payload;
      return withSaid(bots, botId, reply, new Date(frame.ts));
    }
    case 'message.deleted': {
      const { botId, cleared } = frame.payload;
      return cleared ? changePreview(bots, botId, () => null) : bots;
    }
    default:
      return bots;
  }
}

const withSaid = (
  bots: readonly BotWithSandbox[],
  botId: string,
  text: string | null,
  createdAt: Date,
) =>
  changePreview(bots, botId, (newest) =>
    !text || (newest && newest.createdAt > createdAt) ? newest : { text, createdAt },
  );

export const isWorking = (status: BotStatus): status is NonNullable<BotActivity['status']> =>
  status === 'THINKING' || status === 'ACTING';

function startActivity(state: CrewState, botId: string, status?: BotActivity['status']): CrewState {
  const current = state.activityByBot.get(botId);
  if (current && !status) return state;
  const startedAt = current?.startedAt ?? Date.now();
  return setForBot(state, 'activityByBot', botId, { startedAt, ...(status && { status }) });
}

const endActivity = (state: CrewState, botId: string) =>
  setForBot(state, 'activityByBot', botId, undefined);

function changeRecording(
  state: CrewState,
  frame: Extract<ServerFrame, { payload: { recordingId: string } }>,
  change: (current: BotRecording | undefined) => BotRecording | undefined,
): CrewState {
  const { recordingByBot } = state;
  const { recordingId } = frame.payload;
  const owner =
    frame.botId ??
    [...recordingByBot].find(([, known]) => recordingIdOf(known) === recordingId)?.[0];
  if (!owner) return state;
  return setForBot(state, 'recordingByBot', owner, change(recordingByBot.get(owner)));
}
