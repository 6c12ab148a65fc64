import type { TranscriptPart, TranscriptRowModel } from '../../messages/transcriptRow';
import { toolStatusLine } from '../../tools/model/describeTool';
import { toSpeakableText } from './toSpeakableText';

/** The latest words are what counts, and an answer can be long. */
const LATEST_CHARACTERS = 400;

/** What the bot is doing right now, for the voice agent to tell; null while there is nothing. */
export function callProgressText(rows: readonly TranscriptRowModel[]): string | null {
  const row = rows.findLast(
    ({ author, live, fromBotId }) => author === 'BOT' && live && fromBotId === undefined,
  );
  const tool = findLatest(row, currentTool);
  const words = findLatest(row, latestWords);
  const told = [tool && `Doing: ${tool}.`, words && `Latest words: ${words}`].filter(Boolean);
  return told.join(' ') || null;
}

function findLatest(
  row: TranscriptRowModel | undefined,
  read: (part: TranscriptPart) => string | null,
): string | null {
  for (const part of row?.parts.toReversed() ?? []) {
    const found = read(part);
    if (found) return found;
  }
  return null;
}

const latestWords = (part: TranscriptPart) =>
  part.type === 'text' ? toSpeakableText(part.text.slice(-LATEST_CHARACTERS)) : null;

function currentTool(part: TranscriptPart) {
  if (part.type !== 'tool-activity') return null;
  return toolStatusLine(
    part.calls.findLast(({ status }) => status === 'running') ?? part.calls.at(-1),
  );
}
