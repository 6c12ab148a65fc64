import type { PreviewKind } from '../../files/model/attachmentPreviewKind';
import type { NamedFile } from '../../files/model/fileName';

const TEXT_MAX_BYTES = 2 * 1024 * 1024;

/** A text is drawn whole; pictures, films and PDFs are not. */
export const isTooLargeToPreview = (kind: PreviewKind, sizeBytes: number): boolean =>
  (kind === 'text' || kind === 'markdown') && sizeBytes > TEXT_MAX_BYTES;

/** Some bots send a table as plain text. */
export const isCsvFile = ({ filename, mimeType }: NamedFile): boolean =>
  mimeType === 'text/csv' || /\.csv$/i.test(filename);
