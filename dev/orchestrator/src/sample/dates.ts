const DAY_MS = 24 * 60 * 60_000;

export const daysAgo = (days: number) => new Date(Date.now() - days * DAY_MS);

/** A calendar day that many days ago; a negative number lies ahead. */
export const dayOf = (days: number) => daysAgo(days).toISOString().slice(0, 10);
