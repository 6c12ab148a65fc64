// Teammates write to each other at length. What doesn't fit into a glance waits behind a button.
import { shortenSandboxPaths } from '../../messages/sandboxPaths';

const GLANCE_CHARACTERS = 220;
const GLANCE_LINES = 3;

export function isLongPeerText(text: string): boolean {
  const trimmed = text.trim();
  const lines = trimmed.split('\n').filter((line) => line.trim() !== '');
  return trimmed.length > GLANCE_CHARACTERS || lines.length > GLANCE_LINES;
}

/** The text in one line, without its markup. */
export const peerPreviewText = (text: string, pathLabel: string): string =>
  shortenSandboxPaths(text, pathLabel)
    .replace(/```.*?```/gs, ' ')
    .replace(/^#{1,6}\s+/gm, '')
    .replace(/\*\*(.+?)\*\*/gs, '$1')
    .replace(/`([^`]+)`/g, '$1')
    .replace(/\s+/g, ' ')
    .trim();
