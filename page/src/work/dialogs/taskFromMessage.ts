// A task that begins as a message.

/** In UTF-16 code units, before the ellipsis. */
const SUGGESTED_TITLE_MAX = 80;
/** As long as the orchestrator lets a brief be. */
const QUOTED_BRIEF_MAX = 20_000;

const LINE_MARK = /^\s*(?:#{1,6}\s+|>\s?|[-*+]\s+|\d+[.)]\s+)/;

/** The first line that says something, without its Markdown. */
export function suggestedTaskTitle(content: string): string {
  const line = content
    .split('\n')
    .map((text) =>
      text
        .replace(LINE_MARK, '')
        .replaceAll(/[*_~`]/g, '')
        .trim(),
    )
    .find(Boolean);
  if (!line || line.length <= SUGGESTED_TITLE_MAX) return line ?? '';
  const start = cut(line, SUGGESTED_TITLE_MAX);
  const lastSpace = start.lastIndexOf(' ');
  return `${(lastSpace > SUGGESTED_TITLE_MAX / 2 ? start.slice(0, lastSpace) : start).trimEnd()}…`;
}

export function taskDraftFromMessage(content: string): { title: string; brief: string } {
  const quote = content
    .trim()
    .split('\n')
    .map((line) => (line ? `> ${line}` : '>'))
    .join('\n');
  return { title: suggestedTaskTitle(content), brief: cut(quote, QUOTED_BRIEF_MAX) };
}

/** Never through the middle of an emoji. */
const cut = (text: string, length: number) => text.slice(0, length).replace(/[\uD800-\uDBFF]$/, '');
