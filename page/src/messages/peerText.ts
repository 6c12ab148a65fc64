// Teammates write to each other at length. What doesn't fit into a glance waits behind a button.
import { plainLine } from './plainLine';

const PEER_COLLAPSE_MAX_CHARS = 220;
const PEER_COLLAPSE_MAX_LINES = 3;

export function isLongPeerText(text: string): boolean {
  const trimmed = text.trim();
  const lines = trimmed.split('\n').filter((line) => line.trim() !== '');
  return trimmed.length > PEER_COLLAPSE_MAX_CHARS || lines.length > PEER_COLLAPSE_MAX_LINES;
}

/** The text in one line, without its markup and code. */
export const peerPreviewText = (text: string, pathLabel: string): string =>
  plainLine(text.replace(/```.*?```/gs, ' '), pathLabel);
