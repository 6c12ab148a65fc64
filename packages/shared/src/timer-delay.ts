/** A longer timer would fire at once. */
const LONGEST_TIMER_MS = 2_147_483_647;

export const timerDelay = (milliseconds: number): number =>
  Math.min(milliseconds, LONGEST_TIMER_MS);
