import { expect, test } from 'vitest';
import type { WorkScope } from '../model/workScope';
import { deliverablesQuery, type DeliverableFilters } from './deliverablesQuery';

const project: WorkScope = { kind: 'project', projectId: 'map' };

test.each<[WorkScope, Partial<DeliverableFilters>, object]>([
  [{ kind: 'all' }, {}, {}],
  [{ kind: 'inbox' }, { bot: 'ada' }, { unfiled: true, botId: 'ada' }],
  [project, { goal: 'ship', kind: 'LINK' }, { projectId: 'map', goalId: 'ship', kind: 'LINK' }],
  [project, { goal: 'ship', isUnfiledOnly: true }, { unfiled: true }],
])('%j narrowed by %j asks for %j', (scope, filters, query) => {
  const none = { goal: null, bot: null, kind: null, isUnfiledOnly: false };
  expect(deliverablesQuery(scope, { ...none, ...filters }, '')).toEqual(query);
});
