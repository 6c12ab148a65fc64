/*
 * Lists, files, changes and deletes deliverables, the results that tasks and goals lead to. A
 * deliverable's project can be derived: projectOf looks it up through the task and then the goal.
 * Each write announces deliverable.changed, and records leave through deliverableView.
 */
import type { Deliverable, ListDeliverablesQuery } from '@tovrane/shared/work';
import { serve } from '../http/endpoint';
import { notFound } from '../http/refusal';
import { newId } from '../state/newId';
import type { State } from '../state/state';
import { deliverableView, newestFirst } from '../work/views';
import type { Area, Services } from './area';

export function deliverables({ state, announce }: Services): Area {
  const endpoints = [
    serve('GET /deliverables', ({ query }) => {
      const matching = newestFirst(state.deliverables.all.filter((entry) => fits(entry, query)));
      // An absent or unknown cursor gives -1 + 1 = 0, the first page. Otherwise the page starts
      // just after the cursor. With 45 matches and a limit of 20, pages start at 0, 20 and 40, and
      // the last has no next cursor because 60 is not below 45.
      const start = matching.findIndex(({ id }) => id === query.before) + 1;
      const page = matching.slice(start, start + query.limit);
      return {
        items: page.map((entry) => deliverableView(state, entry)),
        nextCursor: start + query.limit < matching.length ? (page.at(-1)?.id ?? null) : null,
        total: matching.length,
      };
    }),
    serve('GET /deliverables/:id', ({ parameters }) =>
      deliverableView(state, state.deliverables.get(parameters.id)),
    ),
    serve('POST /deliverables', ({ body }) => {
      const taskId = body.taskId ?? null;
      // A goal in the body wins. Without one, the deliverable takes over its task's goal.
      const goalId = body.goalId ?? state.tasks.find(taskId)?.goalId ?? null;
      const deliverable: Deliverable = {
        id: newId('deliverable'),
        userId: state.person.id,
        kind: body.kind,
        title: body.title,
        summary: body.summary ?? null,
        botId: body.kind === 'MESSAGE' ? botThatWrote(state, body.messageId) : null,
        attachmentId: null,
        messageId: body.kind === 'MESSAGE' ? body.messageId : null,
        url: body.kind === 'LINK' ? body.url : null,
        sourcePath: null,
        taskId,
        goalId,
        projectId: projectOf(state, { taskId, goalId }),
        reviewState: 'READY',
        supersededById: null,
        createdAt: new Date(),
      };
      state.deliverables.add(deliverable);
      announce('deliverable.changed', { deliverableId: deliverable.id });
      return deliverableView(state, deliverable);
    }),
    serve('PATCH /deliverables/:id', ({ parameters: { id }, body }) => {
      // Merged as it will be after the change, so that projectOf sees a task or goal that this
      // same request sets.
      const filed = { ...state.deliverables.get(id), ...body };
      // A project in the body wins, and null there is a choice too. Only a field left out lets the
      // project follow from task and goal.
      const projectId = body.projectId !== undefined ? body.projectId : projectOf(state, filed);
      const deliverable = state.deliverables.change(id, { ...body, projectId });
      announce('deliverable.changed', { deliverableId: id });
      return deliverableView(state, deliverable);
    }),
    serve('DELETE /deliverables/:id', ({ parameters: { id } }) => {
      state.deliverables.remove(id);
      announce('deliverable.changed', { deliverableId: id, deleted: true });
    }),
  ];
  return { endpoints };
}

/**
 * Filters left out don't count. Every word of q must occur in the title or summary, in any order
 * and also inside a longer word: "blue plan" finds "Planning the blue room". With unfiled, one
 * link to a task, goal or project is enough to drop the entry.
 */
function fits(entry: Deliverable, query: ListDeliverablesQuery): boolean {
  const words = query.q?.toLowerCase().split(/\s+/) ?? [];
  const text = `${entry.title} ${entry.summary ?? ''}`.toLowerCase();
  return (
    (['projectId', 'goalId', 'taskId', 'botId', 'attachmentId', 'kind'] as const).every(
      (field) => query[field] === undefined || query[field] === entry[field],
    ) &&
    !(query.unfiled && (entry.taskId ?? entry.goalId ?? entry.projectId)) &&
    words.every((word) => text.includes(word))
  );
}

/**
 * The task's project comes before the goal's, which counts only if there is no task or the task
 * has no project.
 */
function projectOf({ tasks, goals }: State, filed: Pick<Deliverable, 'taskId' | 'goalId'>) {
  return tasks.find(filed.taskId)?.projectId ?? goals.find(filed.goalId)?.projectId ?? null;
}

/**
 * The request names no bot, so all threads are searched. Throws if none holds the message.
 */
function botThatWrote({ threads }: State, messageId: string): string | null {
  for (const { messages } of threads.values()) {
    const message = messages.find(({ id }) => id === messageId);
    if (message) return message.fromBotId;
  }
  throw notFound('message');
}
