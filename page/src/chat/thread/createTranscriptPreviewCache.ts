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

/** Whatever makes the same thread another one: another orchestrator, another account. */
export interface PreviewPlace {
  endpoint: { url: string; headers: Record<string, string> };
  threadId: string;
}

const keyOf = ({ endpoint, threadId }: PreviewPlace) =>
  JSON.stringify([endpoint.url, endpoint.headers, threadId]);

export type TranscriptPreviewCache = ReturnType<typeof createTranscriptPreviewCache>;

/** Remembers for a minute how the last conversations ended, so that coming back shows them at once. */
export function createTranscriptPreviewCache(clock: () => number = Date.now) {
  /** The one used last stands last. */
  const previews = new Map<string, Preview>();

  return {
    read(place: PreviewPlace): readonly TranscriptRowModel[] | null {
      const key = keyOf(place);
      const preview = previews.get(key);
      previews.delete(key);
      if (!preview || clock() - preview.writtenAt >= PREVIEW_CACHE_TTL_MS) return null;
      previews.set(key, preview);
      return preview.rows;
    },
    write(place: PreviewPlace, botId: string, allRows: readonly TranscriptRowModel[]): void {
      const key = keyOf(place);
      previews.delete(key);
      const rows = allRows.slice(-PREVIEW_CACHE_MAX_ROWS);
      const bytes = JSON.stringify(rows).length * 2;
      if (bytes > PREVIEW_CACHE_MAX_BYTES) return;
      previews.set(key, { botId, rows, bytes, writtenAt: clock() });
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
