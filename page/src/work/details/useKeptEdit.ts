import { dequal } from 'dequal';
import { createStore, useStorePart } from '../../store/store';

interface Edit<Value> {
  value: Value;
  /** What was stored when it was typed. */
  base: Value;
  isOpen: boolean;
}

/** By the name of what they change. They outlive the panes that they are typed into. */
const edits = createStore<ReadonlyMap<string, Edit<unknown>>>(new Map());

/**
 * A change that counts only once it is saved. Until then it is kept, also while other things are
 * looked at; but it never brings back what somebody else has replaced meanwhile.
 */
export function useKeptEdit<Value>(name: string, stored: Value) {
  const kept = useStorePart(edits, (all) => all.get(name)) as Edit<Value> | undefined;
  const isCurrent = kept !== undefined && (kept.isOpen || dequal(kept.base, stored));
  const edit = isCurrent ? kept : { value: stored, base: stored, isOpen: false };
  const isOutdated = !dequal(edit.base, stored) && !dequal(edit.value, stored);

  const keep = (changes: Partial<Edit<Value>>) =>
    edits.set(new Map(edits.get()).set(name, { ...edit, ...changes }));
  function forget() {
    const others = new Map(edits.get());
    others.delete(name);
    edits.set(others);
  }

  return {
    value: edit.value,
    isOpen: edit.isOpen,
    /** Something else was stored while this was typed. */
    isOutdated,
    open: () => keep({ isOpen: true }),
    change: (value: Value) => keep({ value, base: isOutdated ? edit.base : stored }),
    /** What was typed is there again next time, unless it is outdated. */
    cancel: () => (isOutdated ? forget() : keep({ isOpen: false })),
    /** While it is being saved: what is refused is there again next time. */
    close: () => keep({ isOpen: false, base: stored }),
    /** Once it is saved. */
    forget,
  };
}
