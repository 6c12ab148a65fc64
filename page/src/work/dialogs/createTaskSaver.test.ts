/*
 * Takes one saver through a refused start and a second attempt on a mocked request function, then
 * reads the recorded calls for their routes and for the body of the update.
 */
import { API_ROUTES, type Route } from '@tovrane/shared/rest';
import { expect, test, vi } from 'vitest';
import type { ApiClient } from '../../api/ApiClient';
import { createTaskSaver } from './createTaskSaver';

test('when only its start failed, the task that is there gets all that was changed since', async () => {
  const { create, update, start } = API_ROUTES.tasks;
  // The update and the second start resolve to undefined, so the returned task must be the one
  // kept from the create.
  const request = vi
    .fn<(route: Route, options: object) => Promise<unknown>>()
    .mockResolvedValueOnce({ task: { id: 'map' } })
    .mockRejectedValueOnce(new Error('Busy.'));
  const save = createTaskSaver({ request } as unknown as ApiClient);
  await expect(save({ title: 'Map', brief: 'All of it', dueOn: null }, true)).rejects.toThrow(
    'Busy.',
  );
  expect(await save({ title: 'The map', dueOn: '2027-01-02' }, true)).toEqual({
    task: { id: 'map' },
  });

  // The second draft has no brief: its null stems from the fields remembered of the first.
  expect(request.mock.calls.map(([route]) => route)).toEqual([create, start, update, start]);
  expect(request.mock.calls[2]![1]).toMatchObject({
    body: { title: 'The map', brief: null, dueOn: '2027-01-02' },
  });
});
