import { expect, onTestFinished, test, vi } from 'vitest';
import { pollEvery } from './pollEvery';

test('one read that is never answered does not end the polling', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const read = vi.fn<() => Promise<void>>(() => new Promise(() => {}));
  const stop = pollEvery(3000, read);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(read.mock.calls.length).toBeGreaterThan(2);
  stop();
  read.mockClear();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(read).not.toHaveBeenCalled();
});
