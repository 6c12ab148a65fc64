import { API_ROUTES } from '@tovrane/shared/rest';
import { TaskCardSchema, type TaskCard } from '@tovrane/shared/work';
import type {
  CreateDeliverableBody,
  CreateGoalBody,
  CreateProjectBody,
  CreateTaskBody,
  ListDeliverablesQuery,
  ListGoalsQuery,
  ListTasksQuery,
  ProjectStatus,
  SearchType,
  UpdateDeliverableBody,
  UpdateGoalBody,
  UpdateProjectBody,
  UpdateTaskBody,
  UpdateTaskSeriesBody,
} from '@tovrane/shared/work';
import type { ApiClient } from './ApiClient';
import { toApiFailure } from './apiFailure';
import { untilGone } from './untilGone';

const { projects, tasks, taskSeries, goals, deliverables, search } = API_ROUTES;

export const listProjects = (client: ApiClient, status?: ProjectStatus) =>
  client.request(projects.list, { query: { status } });

export const createProject = (client: ApiClient, body: CreateProjectBody) =>
  client.request(projects.create, { body });

export const updateProject = (client: ApiClient, id: string, body: UpdateProjectBody) =>
  client.request(projects.update, { params: { id }, body });

export const deleteProject = (client: ApiClient, id: string) =>
  untilGone(() => client.request(projects.remove, { params: { id } }));

export const listTasks = (client: ApiClient, query?: ListTasksQuery) =>
  client.request(tasks.list, { query });

export const createTask = (client: ApiClient, body: CreateTaskBody) =>
  client.request(tasks.create, { body });

export const getTask = (client: ApiClient, id: string) =>
  client.request(tasks.get, { params: { id } });

/** Without its history and what else only its details show. Null when it is gone. */
export async function findTaskCard(client: ApiClient, id: string): Promise<TaskCard | null> {
  try {
    return await client.request(tasks.get, { params: { id }, schema: TaskCardSchema });
  } catch (error) {
    if (toApiFailure(error).code === 'NOT_FOUND') return null;
    throw error;
  }
}

export const updateTask = (client: ApiClient, id: string, body: UpdateTaskBody) =>
  client.request(tasks.update, { params: { id }, body });

export const deleteTask = (client: ApiClient, id: string) =>
  untilGone(() => client.request(tasks.remove, { params: { id } }));

/** One key for each press of Start, repeated when that press is tried again. */
export const startTask = (client: ApiClient, id: string, idempotencyKey: string) =>
  client.request(tasks.start, { params: { id }, idempotencyKey });

export const addTaskNote = (client: ApiClient, id: string, text: string) =>
  client.request(tasks.addNote, { params: { id }, body: { text } });

export const getTaskSeries = (client: ApiClient, id: string) =>
  client.request(taskSeries.get, { params: { id } });

export const updateTaskSeries = (client: ApiClient, id: string, body: UpdateTaskSeriesBody) =>
  client.request(taskSeries.update, { params: { id }, body });

export const listGoals = (client: ApiClient, query?: ListGoalsQuery) =>
  client.request(goals.list, { query });

export const listActiveGoals = (client: ApiClient) => listGoals(client, { status: 'ACTIVE' });

export const createGoal = (client: ApiClient, body: CreateGoalBody) =>
  client.request(goals.create, { body });

export const getGoal = (client: ApiClient, id: string) =>
  client.request(goals.get, { params: { id } });

export const updateGoal = (client: ApiClient, id: string, body: UpdateGoalBody) =>
  client.request(goals.update, { params: { id }, body });

export const deleteGoal = (client: ApiClient, id: string) =>
  untilGone(() => client.request(goals.remove, { params: { id } }));

export const listDeliverables = (client: ApiClient, query?: Partial<ListDeliverablesQuery>) =>
  client.request(deliverables.list, { query });

export const getDeliverable = (client: ApiClient, id: string) =>
  client.request(deliverables.get, { params: { id } });

export const createDeliverable = (client: ApiClient, body: CreateDeliverableBody) =>
  client.request(deliverables.create, { body });

export const updateDeliverable = (client: ApiClient, id: string, body: UpdateDeliverableBody) =>
  client.request(deliverables.update, { params: { id }, body });

export const deleteDeliverable = (client: ApiClient, id: string) =>
  untilGone(() => client.request(deliverables.remove, { params: { id } }));

export const searchAll = (
  client: ApiClient,
  text: string,
  { types, signal }: { types?: SearchType[]; signal?: AbortSignal } = {},
) => client.request(search, { query: { q: text, types }, signal });
