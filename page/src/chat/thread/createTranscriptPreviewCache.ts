import type { TranscriptRowModel } from '../../messages/transcriptRow';

const PREVIEW_CACHE_MAX_ENTRIES = 8;
const PREVIEW_CACHE_MAX_BYTES = 2 * 1024 * 1024;
const PREVIEW_CACHE_MAX_ROWS = 100;
const PREVIEW_CACHE_TTL_MS = 60_000;

interface Preview {
  botId: string;
  rows: readonly TranscriptRowModel[];
  bytes: number;
  writtenAt: number;
}

export type TranscriptPreviewCache = ReturnType<typeof createTranscriptPreviewCache>;

/**
 * Remembers for a minute how the last conversations of a room ended, so that coming back shows them at
 * once.
 */
export function createTranscriptPreviewCache(clock: () => number = Date.now) {
  /** By thread. The one used last stands last. */
  const previews = new Map<string, Preview>();

  return {
    read(threadId: string): readonly TranscriptRowModel[] | null {
      const preview = previews.get(threadId);
      previews.delete(threadId);
      if (!preview || clock() - preview.writtenAt >= PREVIEW_CACHE_TTL_MS) return null;
      previews.set(threadId, preview);
      return preview.rows;
    },
    write(threadId: string, botId: string, allRows: readonly TranscriptRowModel[]): void {
      previews.delete(threadId);
      const rows = allRows.slice(-PREVIEW_CACHE_MAX_ROWS);
      const bytes = JSON.stringify(rows).length * 2;
      if (bytes > PREVIEW_CACHE_MAX_BYTES) return;
      previews.set(threadId, { botId, rows, bytes, writtenAt: clock() });
      let total = [...previews.values()].reduce((sum, preview) => sum + preview.bytes, 0);
      for (const [oldest, preview] of previews) {
        if (previews.size <= PREVIEW_CACHE_MAX_ENTRIES && total <= PREVIEW_CACHE_MAX_BYTES) break;
        previews.delete(oldest);
        total -= preview.bytes;
      }
    },
    invalidate(botId: string): void {
      for (const [key, preview] of previews) if (preview.botId === botId) previews.delete(key);
    },
    clear: () => previews.clear(),
  };
}
