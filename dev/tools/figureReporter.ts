/*
 * Turns the `figure` that a benchmark leaves in its test's meta into a printed row. Rows over
 * their goal are also collected in `#missed` while the run goes on, and `onTestRunEnd` lists them
 * again.
 */
import type { Reporter, TestCase, TestModule } from 'vitest/node';
import { FIXED_WORK_MS } from './figures';

/** Prints each figure as it is measured, and at the end which ones miss their goal. */
export default class FigureReporter implements Reporter {
  readonly #missed: string[] = [];

  onTestModuleStart({ relativeModuleId }: TestModule): void {
    console.log(`\n${relativeModuleId}`);
  }

  onTestCaseResult(testCase: TestCase): void {
    const { figure } = testCase.meta();
    const { errors } = testCase.result();
    if (!figure) {
      if (!errors?.length) return; // not asked for
      console.log(
        `  ${testCase.name}: not measured\n${errors?.map(({ stack }) => stack).join('\n')}`,
      );
      return;
    }
    const { value, unit, goal } = figure;
    // Compares the unrounded value: 350.4 misses a goal of 350, though the row shows 350. Without
    // a goal nothing can be missed.
    const isMissed = goal !== undefined && value > goal;
    const row = [
      `  ${testCase.name}`.padEnd(76),
      `${shortened(value)} ${unit}`.padStart(12),
      goal === undefined ? '' : `  goal ${goal}`.padEnd(12),
      isMissed ? 'MISSED' : '',
    ];
    console.log(row.join('').trimEnd());
    // Leaves out the fourth cell, as the closing list has its own heading.
    if (isMissed) this.#missed.push(row.slice(0, 3).join('').trimEnd());
  }

  onTestModuleEnd(module: TestModule): void {
    // Errors of the module itself belong to no test case, so `onTestCaseResult` doesn't print
    // them.
    for (const { stack, message } of module.errors()) console.log(stack ?? message);
  }

  onTestRunEnd(): void {
    console.log(
      `\nMilliseconds of a thread’s own work, on a computer that does a fixed piece of work in ${FIXED_WORK_MS}.`,
    );
    console.log(
      this.#missed.length === 0
        ? 'No figure misses its goal.'
        : `These miss their goal:\n${this.#missed.join('\n')}`,
    );
  }
}

/**
 * 3.456 becomes 3.5 and 123.4 becomes 123. `Number` undoes the exponent that `toPrecision` gives
 * larger values: 1234 turns into "1.23e+3", then 1230.
 */
const shortened = (value: number) => Number(value.toPrecision(value < 100 ? 2 : 3));
