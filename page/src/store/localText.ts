// The page's local storage, for what may be lost: where it can't be reached or is
// full, reading finds nothing and writing does nothing.

export function readLocalText(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

/** Null removes the key. */
export function writeLocalText(key: string, text: string | null): void {
  try {
    if (text === null) localStorage.removeItem(key);
    else localStorage.setItem(key, text);
  } catch {
    // Kept in memory for this window alone.
  }
}
