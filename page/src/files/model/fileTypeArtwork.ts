import { ARTIFACT_PICTURES, type ArtifactPicture } from '@tovrane/brand/artifactPictures';
import { extensionOf, type NamedFile } from './fileName';

/** The coloured picture of a file's type, if it has one. A tool only knows a path: its type is ''. */
export function fileTypeArtwork(file: NamedFile): string | undefined {
  const picture = pictureOf(file);
  return picture && ARTIFACT_PICTURES[picture];
}

function pictureOf({ filename, mimeType }: NamedFile): ArtifactPicture | undefined {
  const extension = extensionOf(filename);
  const isOne = (...extensions: string[]) => extensions.includes(extension);

  if (mimeType === 'application/pdf') return 'file_type_pdf.svg';
  if (mimeType === 'text/csv' || isOne('csv')) return 'file_type_csv.svg';
  if (mimeType.includes('spreadsheet') || isOne('xlsx', 'xls', 'ods')) {
    return 'file_type_excel.svg';
  }
  if (mimeType.includes('presentation') || isOne('pptx', 'ppt', 'odp')) {
    return 'file_type_powerpoint.svg';
  }
  if (mimeType.includes('wordprocessing') || isOne('docx', 'doc', 'odt')) {
    return 'file_type_word.svg';
  }
  if (mimeType === 'text/markdown' || isOne('md')) return 'file_type_markdown.svg';
  if (mimeType.startsWith('image/')) return 'file_type_image.svg';
  if (mimeType.startsWith('video/')) return 'file_type_video.svg';
  if (mimeType === 'application/zip') return 'file_type_zip.svg';
  if (mimeType.startsWith('text/')) return 'file_type_text.svg';
  return undefined;
}
