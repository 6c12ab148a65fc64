import type { ListTasksQuery, ProjectWithCounts } from '@tovrane/shared/work';
import type { Translate } from '../../text/createTranslation';

/** Which projects the work views show. */
export type WorkScope =
  | { kind: 'all' }
  /** Only work that is filed under no project. */
  | { kind: 'inbox' }
  | { kind: 'project'; projectId: string };

export const ALL_PROJECTS_SCOPE: WorkScope = { kind: 'all' };

type Projects = readonly Pick<ProjectWithCounts, 'id' | 'name' | 'status'>[];

const PROJECT_PREFIX = 'project:';

export const projectScopeKey = (projectId: string) => `${PROJECT_PREFIX}${projectId}`;

export const encodeWorkScope = (scope: WorkScope): string =>
  scope.kind === 'project' ? projectScopeKey(scope.projectId) : scope.kind;

export function decodeWorkScope(key: unknown): WorkScope {
  if (key === 'inbox') return { kind: 'inbox' };
  if (typeof key === 'string' && key.startsWith(PROJECT_PREFIX)) {
    return { kind: 'project', projectId: key.slice(PROJECT_PREFIX.length) };
  }
  return ALL_PROJECTS_SCOPE;
}

/** A project that is gone or archived can't be looked at: all of them are shown instead. */
export function validWorkScope(scope: WorkScope, projects: Projects): WorkScope {
  if (scope.kind !== 'project') return scope;
  const project = projects.find(({ id }) => id === scope.projectId);
  return project?.status === 'ACTIVE' ? scope : ALL_PROJECTS_SCOPE;
}

export function workScopeLabel(scope: WorkScope, projects: Projects, t: Translate): string {
  if (scope.kind === 'all') return t('work.workPane.allProjects');
  if (scope.kind === 'inbox') return t('work.tasksView.inbox');
  const project = projects.find(({ id }) => id === scope.projectId);
  return project?.name ?? t('work.deliverablePane.project');
}

export const scopeProjectId = (scope: WorkScope): string | undefined =>
  scope.kind === 'project' ? scope.projectId : undefined;

/** What a list of tasks is asked for. */
export const workScopeQuery = (scope: WorkScope): Pick<ListTasksQuery, 'inbox' | 'projectId'> =>
  scope.kind === 'inbox'
    ? { inbox: true }
    : scope.kind === 'project'
      ? { projectId: scope.projectId }
      : {};
