import { defaultTimezone } from './defaultTimezone';
import { sayAnew, useT } from './translation';

const LOOK_MS = 60_000;

const dayAndZone = () => `${new Date().toDateString()} ${defaultTimezone()}`;

/**
 * "Today" is another day after midnight, and "nine o'clock" another hour after a flight: all texts
 * are said anew then. Looked for each minute, and when somebody comes back.
 */
export function followCalendar(): () => void {
  let known = dayAndZone();
  function look() {
    const now = dayAndZone();
    if (now === known) return;
    known = now;
    sayAnew();
  }
  const timer = setInterval(look, LOOK_MS);
  window.addEventListener('focus', look);
  return () => {
    clearInterval(timer);
    window.removeEventListener('focus', look);
  };
}

/** Where this device is now. */
export function useTimezone(): string {
  useT();
  return defaultTimezone();
}
