// Records that outlive a reload of the window, though not the window itself or the person's session.
export type WindowStorage = Pick<Storage, 'getItem' | 'setItem'>;

/** Changes when a person signs out. */
let owner = {};

/** Nothing is kept any more once its person has signed out, however late it comes. */
export function findWindowStorage(): WindowStorage | null {
  const ownOwner = owner;
  try {
    // Reaching for it throws where the browser forbids it.
    const storage = sessionStorage;
    return {
      getItem: (key) => storage.getItem(key),
      setItem: (key, text) => void (owner === ownOwner && storage.setItem(key, text)),
    };
  } catch {
    return null;
  }
}

/** Empty when there is nothing that can be read. */
export function readRecord(storage: WindowStorage | null, key: string): Record<string, unknown> {
  try {
    const value: unknown = JSON.parse(storage?.getItem(key) ?? '{}');
    return typeof value === 'object' && value !== null && !Array.isArray(value) ? { ...value } : {};
  } catch {
    return {};
  }
}

export function writeRecord(storage: WindowStorage | null, key: string, record: object): void {
  try {
    storage?.setItem(key, JSON.stringify(record));
  } catch {
    // Kept in memory alone.
  }
}

/** For when the person signs out. */
export function forgetWindowRecords(): void {
  owner = {};
  try {
    sessionStorage.clear();
  } catch {
    // Then nothing was kept.
  }
}
