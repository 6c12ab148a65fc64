import type { TaskSeries } from '@tovrane/shared/work';
import { newId } from '../state/newId';
import type { State } from '../state/state';

export function newSeries(
  { person }: State,
  fields: Partial<TaskSeries> & Pick<TaskSeries, 'title' | 'cron' | 'timezone'>,
): TaskSeries {
  const now = new Date();
  return {
    id: newId('series'),
    userId: person.id,
    brief: null,
    assigneeBotId: null,
    projectId: null,
    goalId: null,
    endsOn: null,
    enabled: true,
    lastFiredAt: null,
    origin: 'OPERATOR',
    createdAt: now,
    updatedAt: now,
    ...fields,
  };
}
