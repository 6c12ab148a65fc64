/** Which projects the work views show. */
export type WorkScope =
  | { kind: 'all' }
  /** Only work that is filed under no project. */
  | { kind: 'inbox' }
  | { kind: 'project'; projectId: string };

export const ALL_PROJECTS_SCOPE: WorkScope = { kind: 'all' };
