import type { DeliverableKind, ListDeliverablesQuery } from '@tovrane/shared/work';
import type { WorkScope } from '../model/workScope';

export interface DeliverableFilters {
  goal: string | null;
  bot: string | null;
  kind: DeliverableKind | null;
  isUnfiledOnly: boolean;
}

export type DeliverablesQuery = Omit<Partial<ListDeliverablesQuery>, 'before' | 'limit'>;

/** What is unfiled belongs to no project and no goal, whatever else is chosen. */
export function deliverablesQuery(
  scope: WorkScope,
  { goal, bot, kind, isUnfiledOnly }: DeliverableFilters,
  search: string,
): DeliverablesQuery {
  const isUnfiled = isUnfiledOnly || scope.kind === 'inbox';
  return {
    ...(scope.kind === 'project' && !isUnfiledOnly && { projectId: scope.projectId }),
    ...(goal && !isUnfiledOnly && { goalId: goal }),
    ...(bot && { botId: bot }),
    ...(kind && { kind }),
    ...(isUnfiled && { unfiled: true }),
    ...(search && { q: search }),
  };
}
