import type { PeerExchangeFocus, ToolCallRow, TranscriptRowModel } from './transcriptRow';

const SHORTEST_EXCERPT = 12;
const LONGEST_EXCERPT = 64;
const NEARBY_MS = 120_000;

/** The calls that a row shows. */
export const rowToolCalls = ({ parts }: TranscriptRowModel): readonly ToolCallRow[] =>
  parts.flatMap((part) => (part.type === 'tool-activity' ? part.calls : []));

/**
 * Finds where a message that another bot got was sent in this conversation: by its words, else by
 * the exchange that it belongs to, else by its time.
 */
export function findExchangeMessage(
  rows: readonly TranscriptRowModel[],
  { excerpt, chainId, timestamp }: PeerExchangeFocus,
): string | null {
  const words = normalize(excerpt).slice(0, LONGEST_EXCERPT);
  const sender =
    words.length >= SHORTEST_EXCERPT &&
    rows.findLast(
      (row) =>
        row.author === 'BOT' && rowToolCalls(row).some((call) => sentText(call).includes(words)),
    );
  if (sender) return sender.id;

  const spoken = rows.filter(({ author }) => author !== 'SYSTEM');
  const distance = ({ createdAt }: TranscriptRowModel) => Math.abs(createdAt - timestamp);
  const ofChain = chainId === null ? [] : spoken.filter((row) => row.chainId === chainId);
  const candidates =
    ofChain.length > 0 ? ofChain : spoken.filter((row) => distance(row) <= NEARBY_MS);
  return (
    candidates.reduce<TranscriptRowModel | null>(
      (nearest, row) => (nearest && distance(nearest) <= distance(row) ? nearest : row),
      null,
    )?.id ?? null
  );
}

const normalize = (text: string) => text.replace(/\s+/g, ' ').trim().toLowerCase();

function sentText({ toolName, input }: ToolCallRow): string {
  if (toolName !== 'send_message' || typeof input !== 'object' || input === null) return '';
  const { message, content } = input as { message?: unknown; content?: unknown };
  const text = typeof message === 'string' ? message : content;
  return typeof text === 'string' ? normalize(text) : '';
}
