import { afterEach, expect, test, vi } from 'vitest';
import { fakeWindowStorage } from './fakeWindowStorage';
import { findWindowStorage, forgetWindowRecords, readRecord, writeRecord } from './windowRecord';

afterEach(() => vi.unstubAllGlobals());

test('what comes late is kept no more after its person has signed out', () => {
  vi.stubGlobal('sessionStorage', fakeWindowStorage());
  const storage = findWindowStorage();
  writeRecord(storage, 'queue', { ada: 'Pay 100' });
  expect(readRecord(storage, 'queue')).toEqual({ ada: 'Pay 100' });
  forgetWindowRecords();
  writeRecord(storage, 'queue', { ada: 'Pay 100' });
  expect(sessionStorage.getItem('queue')).toBeNull();

  const next = findWindowStorage();
  writeRecord(next, 'queue', { ada: 'Hello' });
  expect(readRecord(next, 'queue')).toEqual({ ada: 'Hello' });
});
