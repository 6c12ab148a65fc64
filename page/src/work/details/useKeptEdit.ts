import { dequal } from 'dequal';
import { useKept } from '../../store/useKept';

interface Edit<Value> {
  value: Value;
  /** What was stored when it was typed. */
  base: Value;
  isOpen: boolean;
}

/**
 * A change that counts only once it is saved. Until then it is kept, but it never brings back what
 * somebody else has replaced meanwhile.
 */
export function useKeptEdit<Value>(name: string, stored: Value) {
  const [kept, keep] = useKept<Edit<Value>>(name);
  const isTyped = kept?.isOpen && !dequal(kept.value, kept.base);
  const edit: Edit<Value> =
    kept && (isTyped || dequal(kept.base, stored))
      ? kept
      : { value: stored, base: stored, isOpen: kept?.isOpen ?? false };
  const isOutdated = !dequal(edit.base, stored) && !dequal(edit.value, stored);

  return {
    value: edit.value,
    isOpen: edit.isOpen,
    /** Something else was stored while this was typed. */
    isOutdated,
    open: () => keep({ ...edit, isOpen: true }),
    change: (value: Value) => keep({ ...edit, value, base: isOutdated ? edit.base : stored }),
    /** What was typed is there again next time, unless it is outdated. */
    cancel: () => keep(isOutdated ? undefined : { ...edit, isOpen: false }),
    /** Closes it once `send` has taken it, unless more was typed meanwhile. */
    async save(send: (value: Value) => Promise<boolean>) {
      const { value } = edit;
      if (!(await send(value))) return;
      keep((now) => (now && !dequal(now.value, value) ? { ...now, base: value } : undefined));
    },
  };
}
