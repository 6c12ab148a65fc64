import { fileTypeArtwork } from '../files/model/fileTypeArtwork';
import { toolKindArtwork } from '../files/model/toolKindArtwork';
import { asPlainObject } from '../messages/jsonValues';
import type { ToolCallRow } from '../messages/transcriptRow';
import type { ToolMarkKind } from './model/toolIcons';

/** The picture of the file or the app that a call is about; undefined when there is none. */
export function toolArtwork(
  { toolName, input }: ToolCallRow,
  kind: ToolMarkKind,
): string | undefined {
  const path = asPlainObject(input)?.path;
  return kind === 'file' && typeof path === 'string'
    ? fileTypeArtwork({ filename: path, mimeType: '' })
    : toolKindArtwork(toolName, kind);
}
