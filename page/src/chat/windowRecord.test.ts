import { afterEach, expect, test, vi } from 'vitest';
import { findWindowStorage, forgetWindowRecords, readRecord, writeRecord } from './windowRecord';

afterEach(() => vi.unstubAllGlobals());

test('what comes late is kept no more after its person has signed out', () => {
  const stored = new Map<string, string>();
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => void stored.set(key, text),
    clear: () => stored.clear(),
  });
  const storage = findWindowStorage();
  writeRecord(storage, 'queue', { ada: 'Pay 100' });
  expect(readRecord(storage, 'queue')).toEqual({ ada: 'Pay 100' });
  forgetWindowRecords();
  writeRecord(storage, 'queue', { ada: 'Pay 100' });
  expect([...stored]).toEqual([]);

  const next = findWindowStorage();
  writeRecord(next, 'queue', { ada: 'Hello' });
  expect(readRecord(next, 'queue')).toEqual({ ada: 'Hello' });
});
