/** After that, an answer may never come, and the polling must not end with it. */
const PATIENCE_MS = 15_000;

/**
 * Reads again and again, each time this long after the last read has ended. Gives what stops
 * it: the signal tells a read still under way that nobody waits for its answer.
 */
export function pollEvery(
  pauseMs: number,
  read: (signal: AbortSignal) => Promise<void>,
  firstPauseMs = pauseMs,
): () => void {
  const polling = new AbortController();
  let pause = setTimeout(next, firstPauseMs);
  async function next() {
    const patience = new Promise((resolve) => {
      pause = setTimeout(resolve, PATIENCE_MS);
    });
    await Promise.race([read(polling.signal), patience]);
    clearTimeout(pause);
    if (!polling.signal.aborted) pause = setTimeout(next, pauseMs);
  }
  return () => {
    polling.abort();
    clearTimeout(pause);
  };
}
