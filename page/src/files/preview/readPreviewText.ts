/** What a preview holds of a text: a page that draws more comes to a halt. */
const TEXT_PREVIEW_MAX_CHARS = 200_000;

export interface PreviewText {
  text: string;
  isCut: boolean;
}

export async function readPreviewText(file: Blob): Promise<PreviewText> {
  const text = await file.text();
  return {
    text: text.slice(0, TEXT_PREVIEW_MAX_CHARS),
    isCut: text.length > TEXT_PREVIEW_MAX_CHARS,
  };
}
