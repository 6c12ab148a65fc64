// What `npm run bench` shows: rows of figures, each beside its goal. A figure is the work of the
// main thread and not the time that it took, and it is measured against a fixed piece of work
// right beside it: so neither a busy computer nor a slow one changes what it says.
import { test, type TaskMeta } from 'vitest';

declare module 'vitest' {
  interface TaskMeta {
    figure?: { value: number; unit: string; goal?: number };
  }
}

/** The page’s benchmarks are checked without Node’s types. */
declare const process: {
  cpuUsage(since?: { user: number; system: number }): { user: number; system: number };
};

type Unit = 'ms' | 'ms by the clock' | '%' | 'kB' | 'MB' | 'files' | 'rows' | 'answers';

/** A row of the report. Without a goal, it is there for others to be compared with. */
export function figure(
  name: string,
  { goal, unit = 'ms' }: { goal?: number; unit?: Unit },
  measure: () => number | Promise<number>,
): void {
  // oxlint-disable-next-line vitest/expect-expect, vitest/valid-title
  test(name, async ({ task }: { task: { meta: TaskMeta } }) => {
    task.meta.figure = { value: await measure(), unit, goal };
  });
}

/** Also done in the page: it uses nothing from outside. */
export function doFixedWork(): number {
  const counts = new Map<string, number>();
  let sum = 0;
  for (let step = 0; step < 300_000; step += 1) {
    counts.set(`k${step % 5000}`, step);
    sum += counts.get(`k${(step * 7) % 5000}`) ?? 0;
  }
  return sum;
}

/** What the fixed work takes on the computer whose milliseconds the figures are. */
export const FIXED_WORK_MS = 50;

/** Milliseconds as that computer would need them. */
export const comparable = (ms: number, fixedWorkMs: number) => (ms * FIXED_WORK_MS) / fixedWorkMs;

export const median = (values: readonly number[]): number =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!;

/** Comparable milliseconds that one call takes in this process. */
export function workOf(act: () => unknown): number {
  act();
  const rounds = Array.from({ length: 5 }, () => {
    const fixed = fixedWorkMs();
    return comparable(spent(act), fixed);
  });
  return median(rounds);
}

/** Of this process, here and now. */
export const fixedWorkMs = (): number => spent(doFixedWork);

/** Of one call, out of as many as fill a twentieth of a second. */
function spent(act: () => unknown): number {
  const start = process.cpuUsage();
  for (let calls = 1; ; calls += 1) {
    act();
    const { user, system } = process.cpuUsage(start);
    const ms = (user + system) / 1000;
    if (ms > 50) return ms / calls;
  }
}
