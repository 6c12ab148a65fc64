import { expect, test } from 'vitest';
import { createPreference, type PreferencePlace } from './createPreference';

function storageOf(stored: Record<string, string>) {
  const texts = new Map(Object.entries(stored));
  const windows = new Set<Parameters<PreferencePlace['onChange']>[0]>();
  const place: PreferencePlace = {
    read: (key) => texts.get(key) ?? null,
    write: (key, text) => void (text === null ? texts.delete(key) : texts.set(key, text)),
    onChange(listener) {
      windows.add(listener);
      return () => windows.delete(listener);
    },
  };
  // Tells the listeners without touching `texts`, so a later change in `texts` could only come
  // from the preference itself.
  const writeElsewhere = (key: string, text: string | null) => {
    for (const listener of windows) listener(key, text);
  };
  return { texts, place, writeElsewhere };
}

const size = {
  key: 'size',
  // Null and unreadable text both end up as null, since Number gives 0 or NaN for them.
  parse: (text: string | null) => Number(text) || null,
  format: (value: number | null) => value?.toString() ?? null,
};

test('a preference is read, written through and removed', () => {
  const { texts, place } = storageOf({ size: '4' });
  const preference = createPreference(size, place);
  expect(preference.get()).toBe(4);

  const heard: unknown[] = [];
  // Notes the stored text at the moment of the call, which shows that storage is written before
  // subscribers hear of it.
  preference.subscribe(() => heard.push([preference.get(), texts.get('size')]));
  preference.set(5);
  preference.set(null);
  expect(heard).toEqual([
    [5, '5'],
    [null, undefined],
  ]);
});

test('what another window chooses is taken over, and not written again', () => {
  const { texts, place, writeElsewhere } = storageOf({ size: '4' });
  const preference = createPreference(size, place);
  const stop = preference.followOtherWindows();
  writeElsewhere('colour', '9');
  expect(preference.get()).toBe(4);
  writeElsewhere('size', '9');
  // The value is 9 while the storage still holds "4": following updates the store only.
  expect([preference.get(), texts.get('size')]).toEqual([9, '4']);
  stop();
  writeElsewhere('size', '10');
  expect(preference.get()).toBe(9);
});
