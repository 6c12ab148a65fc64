/** After that, an answer may never come, and what changed since must not wait for it. */
const PATIENCE_MS = 1000;

/** Settles when it is time to ask again, after so many refusals in a row, or with false for never. */
export type AskAgain = (error: unknown, refusals: number) => Promise<boolean>;

/**
 * Loads the same thing whenever it is asked to. Those who ask during a load share the next one,
 * so that a burst of news costs two loads. An answer counts unless that of a later load is there
 * already.
 */
export function createLoader<Value>(loader: {
  request: () => Promise<Value>;
  loaded: (value: Value) => void;
  failed: (error: unknown) => void;
  /** Without it, what was refused stays away until somebody asks. */
  askAgain?: AskAgain;
}): () => Promise<void> {
  let started = 0;
  let newestLoaded = 0;
  let refusals = 0;
  let current: Promise<void> | undefined;
  let next: Promise<void> | undefined;

  async function load(): Promise<void> {
    started += 1;
    const number = started;
    let value: Value;
    try {
      value = await loader.request();
    } catch (error) {
      if (number < newestLoaded) return;
      loader.failed(error);
      void repeat(number, error);
      return;
    }
    if (number < newestLoaded) return;
    newestLoaded = number;
    refusals = 0;
    loader.loaded(value);
  }

  async function repeat(number: number, error: unknown): Promise<void> {
    refusals += 1;
    const isWorthIt = await loader.askAgain?.(error, refusals);
    // Somebody else may have asked meanwhile.
    if (isWorthIt && number === started) void ask();
  }

  function start(): Promise<void> {
    next = undefined;
    const run = load().finally(() => {
      if (current === run) current = undefined;
    });
    current = run;
    return run;
  }

  function ask(): Promise<void> {
    if (!current) return start();
    next ??= settledOrLate(current).then(start);
    return next;
  }

  return ask;
}

export function settledOrLate(load: Promise<void>): Promise<void> {
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, PATIENCE_MS);
    const end = () => {
      clearTimeout(timer);
      resolve();
    };
    load.then(end, end);
  });
}
