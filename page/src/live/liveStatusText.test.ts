import { expect, test } from 'vitest';
import { liveStatusText } from './liveStatusText';

test.each([
  [1500, 'Retrying in 2s'],
  [null, 'Retrying in 0s'],
])('with a delay of %s ms it says "%s"', (retryDelayMs, detail) => {
  expect(liveStatusText({ status: 'reconnecting', attempt: 1, retryDelayMs }).detail).toBe(detail);
});
