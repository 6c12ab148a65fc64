import { readLocalText, writeLocalText } from '../store/localText';
import { createStore, type WritableStore } from '../store/store';

interface PreferenceForm<Value> {
  key: string;
  /** Gets null while nothing is stored, and whatever an older version may have left there. */
  parse(text: string | null): Value;
  /** Null leaves nothing stored. */
  format(value: Value): string | null;
}

interface Preference<Value> extends WritableStore<Value> {
  /** Takes over what other windows choose, until the function that it gives is called. */
  followOtherWindows(): () => void;
}

export interface PreferencePlace {
  read(key: string): string | null;
  write(key: string, text: string | null): void;
  /** Only what other windows write is heard here. */
  onChange(listener: (key: string | null, text: string | null) => void): () => void;
}

/** A choice that this device keeps. Where storage fails, it still holds for this window. */
export function createPreference<Value>(
  { key, parse, format }: PreferenceForm<Value>,
  place: PreferencePlace = localPlace,
): Preference<Value> {
  const store = createStore(parse(place.read(key)));
  return {
    ...store,
    set(value) {
      place.write(key, format(value));
      store.set(value);
    },
    followOtherWindows: () =>
      place.onChange((changedKey, text) => {
        if (changedKey === key) store.set(parse(text));
      }),
  };
}

const localPlace: PreferencePlace = {
  read: readLocalText,
  write: writeLocalText,
  onChange(listener) {
    const hear = (event: StorageEvent) => listener(event.key, event.newValue);
    window.addEventListener('storage', hear);
    return () => window.removeEventListener('storage', hear);
  },
};
