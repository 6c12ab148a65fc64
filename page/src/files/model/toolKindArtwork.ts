import { ARTIFACT_PICTURES } from '@tovrane/brand/artifactPictures';
import { pluginLogoBySlug } from '@tovrane/brand/pluginLogos';

const DOCUMENT_PICTURES = new Map([
  ['document', ARTIFACT_PICTURES['google-docs.png']],
  ['spreadsheet', ARTIFACT_PICTURES['google-sheets.png']],
  ['slides', ARTIFACT_PICTURES['google-slides.png']],
]);

/** The picture of the app that a tool works in, as in `github__create_issue`. */
export function toolKindArtwork(toolName: string, kind: string): string | undefined {
  const document = DOCUMENT_PICTURES.get(kind);
  if (document) return document;
  const pieces = toolName.split('__');
  if (pieces.at(-1)?.startsWith('GMAIL_')) return pluginLogoBySlug('gmail');
  const [slug = ''] = pieces;
  return pieces.length > 1 ? pluginLogoBySlug(slug) : undefined;
}
