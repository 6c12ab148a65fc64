import type { TranscriptRowModel } from '../../messages/transcriptRow';

/** The rows that somebody has just written, and not those that older history brought. */
export function enteringRowIds(
  before: readonly TranscriptRowModel[],
  now: readonly TranscriptRowModel[],
): ReadonlySet<string> {
  const known = new Set(before.map(({ id }) => id));
  const newest = Math.max(...before.map(({ createdAt }) => createdAt));
  return new Set(
    now
      .filter(
        ({ id, author, createdAt }) => author !== 'SYSTEM' && createdAt >= newest && !known.has(id),
      )
      .map(({ id }) => id),
  );
}
