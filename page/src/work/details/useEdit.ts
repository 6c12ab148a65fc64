import { dequal } from 'dequal';
import { useRemembered } from '../../store/useRemembered';

export interface Change<Value> {
  value: Value;
  /** What was stored when it was typed. */
  base: Value;
}

interface Edit<Value> extends Change<Value> {
  isOpen: boolean;
}

/** Whether somebody else has stored something since. Not so if it is the same: its answer was lost. */
export const isOutdatedBy = <Value>({ value, base }: Change<Value>, stored: Value): boolean =>
  !dequal(base, stored) && !dequal(value, stored);

/**
 * A change that counts only once it is saved. Until then it is kept, but it never brings back what
 * somebody else has replaced meanwhile.
 */
export function useEdit<Value>(name: string, stored: Value) {
  const [remembered, remember] = useRemembered<Edit<Value>>(name);
  const isTyped = remembered?.isOpen && !dequal(remembered.value, remembered.base);
  const edit: Edit<Value> =
    remembered && (isTyped || dequal(remembered.base, stored))
      ? remembered
      : { value: stored, base: stored, isOpen: remembered?.isOpen ?? false };
  const isOutdated = isOutdatedBy(edit, stored);

  return {
    value: edit.value,
    isOpen: edit.isOpen,
    /** Something else was stored while this was typed. */
    isOutdated,
    open: () => remember({ ...edit, isOpen: true }),
    change: (value: Value) => remember({ ...edit, value, base: isOutdated ? edit.base : stored }),
    /** What was typed is there again next time, unless it is outdated. */
    cancel: () => remember(isOutdated ? undefined : { ...edit, isOpen: false }),
    /** Closes it once `send` has taken it, unless more was typed meanwhile. */
    async save(send: (value: Value) => Promise<boolean>) {
      const { value } = edit;
      if (!(await send(value))) return;
      remember((now) => (now && !dequal(now.value, value) ? { ...now, base: value } : undefined));
    },
  };
}
