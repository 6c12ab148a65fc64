const NAMES = [
  'file_type_csv.svg',
  'file_type_excel.svg',
  'file_type_image.svg',
  'file_type_markdown.svg',
  'file_type_pdf.svg',
  'file_type_powerpoint.svg',
  'file_type_text.svg',
  'file_type_video.svg',
  'file_type_word.svg',
  'file_type_zip.svg',
  'google-docs.png',
  'google-sheets.png',
  'google-slides.png',
] as const;

export type ArtifactPicture = (typeof NAMES)[number];

/** What bots make and people send: where the picture of each kind lies. */
export const ARTIFACT_PICTURES = Object.fromEntries(
  NAMES.map((name) => [name, new URL(`../assets/artifacts/${name}`, import.meta.url).href]),
) as Readonly<Record<ArtifactPicture, string>>;
