import { useMemo, useState } from 'react';

/** Pure steps from one state to the next, by name. */
// oxlint-disable-next-line typescript/no-explicit-any -- each step names its own arguments
type Transitions<State> = Record<string, (state: State, ...details: any[]) => State>;

export type Operations<State, Steps extends Transitions<State>> = {
  [Name in keyof Steps]: Steps[Name] extends (state: State, ...details: infer Details) => State
    ? (...details: Details) => void
    : never;
};

/** Holds a state and offers each of its transitions as an operation that never changes. */
export function useTransitions<State, Steps extends Transitions<State>>(
  steps: Steps,
  initial: () => State,
): [State, Operations<State, Steps>] {
  const [state, change] = useState(initial);
  const operations = useMemo(
    () =>
      Object.fromEntries(
        Object.entries(steps).map(([name, step]) => [
          name,
          (...details: unknown[]) => change((current) => step(current, ...details)),
        ]),
      ) as Operations<State, Steps>,
    [steps],
  );
  return [state, operations];
}
