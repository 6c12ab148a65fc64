/*
 * Runs the life of a task: creating, changing, starting, noting and deleting it. Changes to a
 * stored task's fields go through change, which adjusts the dates, records what happened and
 * announces it. start hands the task to its bot as a chat message and then uses change to move it
 * to IN_PROGRESS. A request with repeat makes a series instead of a task.
 */
import {
  IdempotencyKeySchema,
  isTaskAskedFor,
  NO_USAGE,
  type Task,
  TASK_ID_LINE_PREFIX,
  type TaskDetailResponse,
  type TaskStatus,
} from '@tovrane/shared/work';
import { read, serve } from '../http/endpoint';
import { invalid, Refusal } from '../http/refusal';
import type { State } from '../state/state';
import { newSeries } from '../work/newSeries';
import { newTask } from '../work/newTask';
import { happeningsBetween, recordEvent } from '../work/taskHistory';
import { deliverableView, taskCard, taskCards } from '../work/views';
import type { Area, Services } from './area';

export function tasks({ state, crew, chat, announce }: Services): Area {
  // Start keys already used, with the task and message each led to. A repeated request is answered
  // from here without a second message.
  const starts = new Map<string, { taskId: string; messageId: string }>();

  function change(id: string, changes: Partial<Task>): Task {
    const before = state.tasks.get(id);
    // Leaving BLOCKED clears the reason, but stands first so that a blockedReason in the changes
    // wins. The times stand last and win over both.
    const after = state.tasks.change(id, {
      ...(changes.status && changes.status !== 'BLOCKED' && { blockedReason: null }),
      ...changes,
      ...timesOf(before, changes.status),
    });
    // The history is derived by comparing the task before and after, so callers need not say what
    // they changed.
    for (const happening of happeningsBetween(state, before, after)) {
      recordEvent(state, id, happening);
    }
    announce('task.changed', { taskId: id });
    return after;
  }

  function start(task: Task, startKey: string): string {
    const earlier = starts.get(startKey);
    if (earlier?.taskId === task.id) return earlier.messageId;
    if (earlier) throw new Refusal(409, 'START_KEY_REUSED', 'This key started another task.');
    const bot = state.bots.find(task.assigneeBotId);
    if (!bot) throw new Refusal(409, 'TASK_UNASSIGNED', 'Nobody is there to do this task.');
    if (task.status !== 'TODO') {
      throw new Refusal(409, 'TASK_NOT_STARTABLE', 'This task was started before.');
    }
    // The bot gets title, brief and a line with the task's id, parted by blank lines. A missing
    // brief is dropped by the filter and leaves no gap.
    const brief = [task.title, task.brief, `${TASK_ID_LINE_PREFIX}${task.id}`];
    const message = crew.post(bot.id, {
      author: 'USER',
      content: brief.filter(Boolean).join('\n\n'),
      taskId: task.id,
    });
    const { id: messageId } = message;
    // The key is remembered only once the message exists, so a start refused above leaves it free
    // for another try.
    starts.set(startKey, { taskId: task.id, messageId });
    recordEvent(state, task.id, { type: 'STARTED', payload: {} }, { startKey, messageId });
    // Going through change also sets startedAt, adds to the history and announces the task.
    change(task.id, { status: 'IN_PROGRESS' });
    // Not awaited: the request is answered with the message id while the bot takes up the work.
    void chat.takeUp(bot.id, message);
    return messageId;
  }

  const endpoints = [
    serve('GET /tasks', ({ query }) =>
      taskCards(
        state,
        state.tasks.all.filter((task) => isTaskAskedFor(task, query)),
      ),
    ),
    serve('POST /tasks', ({ body: { repeat, ...fields } }) => {
      // Subtasks go one level deep. A parent that has a parent itself is refused before anything
      // is stored.
      if (fields.parentId && state.tasks.get(fields.parentId).parentId) {
        throw invalid('A subtask has no subtasks.');
      }
      if (repeat) {
        // Nothing fires by itself here, so the first occurrence always lies ahead.
        const series = newSeries(state, { ...fields, ...repeat });
        state.series.add(series);
        // No task exists yet for a new series, so there is no CREATED event and no announcement
        // either.
        return { task: null, series };
      }
      const task = newTask(state, fields);
      state.tasks.add(task);
      recordEvent(state, task.id, { type: 'CREATED', payload: {} });
      announce('task.changed', { taskId: task.id });
      return { task: taskCard(state, task), series: null };
    }),
    serve('GET /tasks/:id', ({ parameters }) => detailOf(state, state.tasks.get(parameters.id))),
    serve('PATCH /tasks/:id', ({ parameters, body }) =>
      taskCard(state, change(parameters.id, body)),
    ),
    serve('DELETE /tasks/:id', ({ parameters: { id } }) => {
      state.tasks.remove(id);
      for (const task of state.tasks.all) if (task.parentId === id) state.tasks.remove(task.id);
      // One announcement names the deleted task; its subtasks, removed with it, get none of their
      // own.
      announce('task.changed', { taskId: id, deleted: true });
    }),
    serve('POST /tasks/:id/start', ({ parameters, request }) => {
      // The start key travels in a header, and is checked against its schema before the task is
      // looked up.
      const key = read(IdempotencyKeySchema, request.headers.get('idempotency-key'));
      return { messageId: start(state.tasks.get(parameters.id), key) };
    }),
    serve('POST /tasks/:id/notes', ({ parameters: { id }, body }) => {
      state.tasks.get(id);
      const event = recordEvent(state, id, { type: 'NOTE', payload: { text: body.text } });
      announce('task.changed', { taskId: id });
      return event;
    }),
  ];
  return { endpoints };
}

function timesOf(task: Task, status: TaskStatus | undefined): Partial<Task> {
  // Sending the status a task already has leaves its times alone, so saving a DONE task again does
  // not move completedAt.
  if (!status || status === task.status) return {};
  return {
    startedAt: task.startedAt ?? (status === 'IN_PROGRESS' ? new Date() : null),
    completedAt: status === 'DONE' ? new Date() : null,
  };
}

function detailOf(state: State, task: Task): TaskDetailResponse {
  const mine = ({ taskId }: { taskId: string | null }) => taskId === task.id;
  // Only the thread of the present assignee is searched for the last linked message, so after a
  // handover messages with the former bot do not count.
  const thread = state.threads.get(task.assigneeBotId ?? '');
  // Events are turned round before the cut, which keeps the latest: of 250, numbers 250 down to
  // 151. The usage is a fixed sample for a task that was ever started, not a measurement.
  return {
    ...taskCard(state, task),
    // Steps, as they were written down: a new one goes on top only among the tasks of the board.
    subtaskRows: state.tasks.all
      .filter(({ parentId }) => parentId === task.id)
      .map((subtask) => taskCard(state, subtask)),
    events: state.taskEvents.all.filter(mine).toReversed().slice(0, 100),
    deliverables: state.deliverables.all.filter(mine).map((entry) => deliverableView(state, entry)),
    seriesRow: state.series.find(task.seriesId) ?? null,
    lastLinkedMessageId: thread?.messages.findLast(mine)?.id ?? null,
    usage: task.startedAt ? { turns: 6, inputTokens: 48_200, outputTokens: 3_150 } : NO_USAGE,
  };
}
