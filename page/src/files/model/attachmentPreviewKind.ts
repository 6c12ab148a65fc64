export type PreviewKind = 'image' | 'video' | 'pdf' | 'markdown' | 'text';

/** How a file can be shown inside the app; null when it can't. */
export function attachmentPreviewKind({ mimeType }: { mimeType: string }): PreviewKind | null {
  if (mimeType.startsWith('image/')) return 'image';
  if (mimeType === 'video/mp4' || mimeType === 'video/webm') return 'video';
  if (mimeType === 'application/pdf') return 'pdf';
  if (mimeType === 'text/markdown') return 'markdown';
  if (mimeType.startsWith('text/') || mimeType === 'application/json') return 'text';
  return null;
}

/** Whether a text is for reading, not for looking up: a letter, not a table or a program's data. */
export const isPlainText = ({ mimeType }: { mimeType: string }): boolean =>
  mimeType.startsWith('text/plain');
