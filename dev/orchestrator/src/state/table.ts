import { notFound } from '../http/refusal';

/** The records of one kind, in the order in which they came. */
export class Table<Entry extends { id: string }> {
  readonly #kind: string;
  readonly #entries = new Map<string, Entry>();

  constructor(kind: string) {
    this.#kind = kind;
  }

  get all(): Entry[] {
    return [...this.#entries.values()];
  }

  find(id: string | null | undefined): Entry | undefined {
    return id ? this.#entries.get(id) : undefined;
  }

  /** Refuses the call that asked for a record that isn't there. */
  get(id: string): Entry {
    const entry = this.#entries.get(id);
    if (!entry) throw notFound(this.#kind);
    return entry;
  }

  add(...entries: Entry[]) {
    for (const entry of entries) this.#entries.set(entry.id, entry);
  }

  change(id: string, changes: Partial<Entry>): Entry {
    const entry = this.get(id);
    const changed = {
      ...entry,
      ...('updatedAt' in entry && { updatedAt: new Date() }),
      ...changes,
    };
    this.#entries.set(id, changed);
    return changed;
  }

  remove(id: string): Entry {
    const entry = this.get(id);
    this.#entries.delete(id);
    return entry;
  }
}
