const FALLBACK = 'America/Port-au-Prince';

/** Where this device is; a fixed place when the platform doesn't say. */
export function defaultTimezone(): string {
  try {
    return new Intl.DateTimeFormat().resolvedOptions().timeZone || FALLBACK;
  } catch {
    return FALLBACK;
  }
}
