/*
 * Guards the route table against repeated or miscounted entries, and checks how `resolveRoute`
 * fills in parameters and which values and entries it refuses.
 */
import { describe, expect, test } from 'vitest';
import { API_ROUTES, resolveRoute, ROUTES } from './routes';

// The method counts add up to 121, the same as the number of distinct entries. A repeated route
// would raise a count but not the set, so adding or removing a route means changing both
// expectations.
test('the table holds every route once', () => {
  const methods = ROUTES.map((route) => route.split(' ')[0]);
  const count = (method: string) => methods.filter((other) => other === method).length;
  expect(new Set(ROUTES).size).toBe(121);
  expect(['GET', 'POST', 'PUT', 'PATCH', 'DELETE'].map(count)).toEqual([40, 42, 4, 15, 20]);
});

describe('resolving a route', () => {
  const { deleteMessage } = API_ROUTES.bots;

  test('puts each parameter into its own segment', () => {
    expect(resolveRoute(API_ROUTES.search)).toEqual({ method: 'GET', path: '/search' });
    expect(resolveRoute(deleteMessage, { id: 'b1', messageId: 'a/b ?#..' })).toEqual({
      method: 'DELETE',
      path: '/bots/b1/messages/a%2Fb%20%3F%23..',
    });
  });

  test.each([undefined, '', '.', '..'])('refuses %j, which would address another route', (id) => {
    expect(() => resolveRoute(deleteMessage, { id: 'b1', messageId: id })).toThrow(
      'Route DELETE /bots/:id/messages/:messageId is missing the ":messageId" parameter',
    );
  });

  // In turn: no blank at all, nothing before the blank, and a path without its leading slash.
  test.each(['GET', ' /bots', 'GET bots'])('refuses the malformed entry "%s"', (entry) => {
    expect(() => resolveRoute(entry)).toThrow(`Malformed API_ROUTES entry: ${entry}`);
  });
});
