/*
 * Runs sets of values against one select and one toggle, and checks count and chips together.
 */
import { expect, test } from 'vitest';
import {
  activeFilterChips,
  activeFilterCount,
  filterDefaults,
  type FilterField,
} from './filterFields';

const fields: FilterField[] = [
  {
    kind: 'select',
    key: 'status',
    label: 'Status',
    defaultValue: 'ACTIVE',
    noneLabel: 'Any status',
    options: [
      { id: 'ACTIVE', label: 'Active' },
      { id: 'DONE', label: 'Done' },
    ],
  },
  { kind: 'toggle', key: 'unfiled', label: 'Unfiled only', defaultValue: false },
];

// A missing key counts as the default. Both null and the unknown 'GONE' differ from 'ACTIVE', so
// each counts as 1, but neither matches an option that could name a chip.
test.each([
  [{}, 0, []],
  [filterDefaults(fields), 0, []],
  [{ status: 'DONE', unfiled: true }, 2, ['Done', 'Unfiled only']],
  [{ status: null }, 1, []],
  [{ status: 'GONE' }, 1, []],
])('%j counts %i filters and names %j', (values, count, labels) => {
  expect(activeFilterCount(fields, values)).toBe(count);
  expect(activeFilterChips(fields, values).map(({ label }) => label)).toEqual(labels);
});
