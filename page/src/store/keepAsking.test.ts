import { expect, test, vi } from 'vitest';
import { keepAsking } from './keepAsking';

const refuseOnce = () =>
  vi.fn<() => Promise<string>>().mockRejectedValueOnce('no').mockResolvedValue('yes');

test('what was refused is asked for again, if it is worth it and somebody still waits', async () => {
  const { signal } = new AbortController();
  const refused = vi.fn<(error: unknown) => void>();
  expect(await keepAsking(refuseOnce(), async () => true, signal, refused)).toBe('yes');
  expect(refused.mock.calls).toEqual([['no']]);
  expect(await keepAsking(refuseOnce(), async () => false, signal)).toBeUndefined();

  const view = new AbortController();
  const ask = refuseOnce();
  const leave = async () => {
    view.abort();
    return true;
  };
  expect(await keepAsking(ask, leave, view.signal)).toBeUndefined();
  expect(ask).toHaveBeenCalledOnce();
});
