/*
 * Writes the history of tasks. `happeningsBetween` compares two states of a task and only returns
 * what differs, while `recordEvent` completes one such happening and stores it; a caller has to
 * pass the first one's results to the second.
 */
import type { Task, TaskEvent } from '@tovrane/shared/work';
import { newId } from '../state/newId';
import type { State } from '../state/state';

/** An event without what every event has. */
type Happening = TaskEvent extends infer Event
  ? Event extends TaskEvent
    ? Pick<Event, 'type' | 'payload'>
    : never
  : never;

/**
 * A change to a field that isn't listed here leaves no `EDITED` event.
 */
const EDITED_FIELDS = ['title', 'brief', 'projectId', 'goalId', 'dueOn'] as const;

/** Notes what happened to a task, as done by the person unless told otherwise. */
export function recordEvent(
  state: State,
  taskId: string,
  happening: Happening,
  details: Partial<
    Pick<TaskEvent, 'actor' | 'actorBotId' | 'actorLabel' | 'startKey' | 'messageId' | 'createdAt'>
  > = {},
): TaskEvent {
  // Later spreads win: `details` replaces the defaults, and `happening` comes last.
  const event: TaskEvent = {
    id: newId('event'),
    taskId,
    userId: state.person.id,
    actor: 'USER',
    actorBotId: null,
    actorLabel: state.person.name,
    startKey: null,
    messageId: null,
    createdAt: new Date(),
    ...details,
    ...happening,
  };
  state.taskEvents.add(event);
  return event;
}

/** What a change of a task leaves in its history. */
export function happeningsBetween(state: State, before: Task, after: Task): Happening[] {
  const happenings: Happening[] = [];
  const fields = EDITED_FIELDS.filter((field) => before[field] !== after[field]);
  if (fields.length > 0) happenings.push({ type: 'EDITED', payload: { fields } });
  if (before.assigneeBotId !== after.assigneeBotId) {
    // Moving from bot A to B gives one `ASSIGNED` event that names B; moving from A to nobody
    // gives `UNASSIGNED` and names A. A bot that isn't found leaves no event.
    const bot = state.bots.find(after.assigneeBotId ?? before.assigneeBotId);
    if (bot) {
      happenings.push({
        type: after.assigneeBotId ? 'ASSIGNED' : 'UNASSIGNED',
        payload: { botId: bot.id, botName: bot.name },
      });
    }
  }
  if (before.status !== after.status) {
    happenings.push({
      type: 'STATUS_CHANGED',
      payload: {
        from: before.status,
        to: after.status,
        ...(after.blockedReason && { blockedReason: after.blockedReason }),
      },
    });
  }
  return happenings;
}
