const HEADING_MARKS = /^\s{0,3}#{1,2}\s/;
const CLOSING_MARKS = /(?:^|\s)#+$/;
const BLANK_LINES = /^(?:[^\S\n]*\n)+/;
/** Far more than anybody reads; cleaning a heading as long as a book would take minutes. */
const LONGEST_TITLE = 1000;

/** Each with its text. Underscores within a word, as in `final_report_2`, belong to it. */
const DECORATIONS = [
  /!?\[([^\]]*)\]\([^)]*\)/g,
  /\*\*(?=\S)(.+?)\*\*/g,
  /(?<![\p{L}\p{N}])__(?=\S)(.+?)__(?![\p{L}\p{N}])/gu,
  /\*(?=\S)(.+?)\*/g,
  /(?<![\p{L}\p{N}])_(?=\S)(.+?)_(?![\p{L}\p{N}])/gu,
  /`(.+?)`/g,
];

/** The title that a Markdown text gives itself by beginning with a heading. */
export function documentTitle(markdown: string, fallback: string): string {
  const heading = leadingHeading(markdown)?.heading.slice(0, LONGEST_TITLE) ?? '';
  return DECORATIONS.reduce((text, mark) => text.replace(mark, '$1'), heading).trim() || fallback;
}

/** The text for a view that shows its title already. */
export const documentBodyWithoutTitle = (markdown: string): string =>
  leadingHeading(markdown)?.body ?? markdown;

function leadingHeading(markdown: string): { heading: string; body: string } | undefined {
  const text = markdown.replace(BLANK_LINES, '');
  if (!HEADING_MARKS.test(text)) return undefined;
  const [line = ''] = text.split('\n', 1);
  return {
    heading: line.replace(HEADING_MARKS, '').trim().replace(CLOSING_MARKS, ''),
    body: text.slice(line.length + 1).replace(BLANK_LINES, ''),
  };
}
