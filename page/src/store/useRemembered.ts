import { createStore, useStorePart } from './store';

/** By name. They outlive the panes that they belong to. */
const allRemembered = createStore<ReadonlyMap<string, unknown>>(new Map());

/** For when the person signs out. */
export const forgetRemembered = (): void => allRemembered.set(new Map());

type Next<Value> = Value | undefined | ((now: Value | undefined) => Value | undefined);

/**
 * What only this page knows, as something typed that isn't stored yet, also while other things are
 * looked at. `name` stands for it in the whole page, as “title of” a task's id does. Undefined lets it
 * go.
 */
export function useRemembered<Value extends string | object>(name: string) {
  const remembered = useStorePart(allRemembered, (all) => all.get(name)) as Value | undefined;

  function remember(next: Next<Value>) {
    const all = new Map(allRemembered.get());
    const value = typeof next === 'function' ? next(all.get(name) as Value | undefined) : next;
    if (value === undefined) all.delete(name);
    else all.set(name, value);
    allRemembered.set(all);
  }
  return [remembered, remember] as const;
}
