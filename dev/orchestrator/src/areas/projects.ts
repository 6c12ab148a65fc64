/*
 * Lists, creates, changes and deletes the projects held in the shared state. Each write also
 * announces project.changed with the project's id. Apart from deletion, the answers are built by
 * projectWithCounts from the project and the state.
 */
import { serve } from '../http/endpoint';
import { Refusal } from '../http/refusal';
import { newId } from '../state/newId';
import { projectWithCounts } from '../work/views';
import type { Area, Services } from './area';

export function projects({ state, announce }: Services): Area {
  const endpoints = [
    serve('GET /projects', ({ query }) =>
      state.projects.all
        .filter(({ status }) => !query.status || status === query.status)
        .toSorted((a, b) => a.sortOrder - b.sortOrder)
        .map((project) => projectWithCounts(state, project)),
    ),
    serve('POST /projects', ({ body }) => {
      const now = new Date();
      // sortOrder goes one above the highest in use, so the new project lists last: after 1, 2 and
      // 5 it gets 6. The 0 in Math.max covers the empty list, which would otherwise give minus
      // Infinity; the first project gets 1.
      const project = {
        id: newId('project'),
        userId: state.person.id,
        name: body.name,
        description: body.description ?? null,
        color: body.color,
        status: 'ACTIVE' as const,
        sortOrder: Math.max(0, ...state.projects.all.map(({ sortOrder }) => sortOrder)) + 1,
        createdAt: now,
        updatedAt: now,
      };
      state.projects.add(project);
      announce('project.changed', { projectId: project.id });
      return projectWithCounts(state, project);
    }),
    serve('PATCH /projects/:id', ({ parameters: { id }, body }) => {
      const project = state.projects.change(id, body);
      announce('project.changed', { projectId: id });
      return projectWithCounts(state, project);
    }),
    serve('DELETE /projects/:id', ({ parameters: { id } }) => {
      state.projects.get(id);
      // Goals and tasks point at their project by id, and removing the project would leave them
      // with an id that leads nowhere.
      if ([...state.tasks.all, ...state.goals.all].some(({ projectId }) => projectId === id)) {
        throw new Refusal(409, 'PROJECT_NOT_EMPTY', 'The project still holds goals or tasks.');
      }
      state.projects.remove(id);
      announce('project.changed', { projectId: id, deleted: true });
    }),
  ];
  return { endpoints };
}
