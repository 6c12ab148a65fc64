// What a bot writes, in words that sound right when they are read aloud: no markup, no
// addresses, and a table or a piece of code only by name. Read by an agent that is told
// everything else in English, so its own words are English too.

const SPOKEN_LANGUAGE_NAMES = new Map([
  ...['ts', 'tsx', 'typescript'].map((tag) => [tag, 'TypeScript'] as const),
  ...['js', 'jsx', 'javascript'].map((tag) => [tag, 'JavaScript'] as const),
  ...['py', 'python'].map((tag) => [tag, 'Python'] as const),
  ...['sh', 'bash', 'zsh', 'shell'].map((tag) => [tag, 'shell'] as const),
  ...['yaml', 'yml'].map((tag) => [tag, 'YAML'] as const),
  ...['rust', 'rs'].map((tag) => [tag, 'Rust'] as const),
  ['json', 'JSON'],
  ['sql', 'SQL'],
  ['html', 'HTML'],
  ['css', 'CSS'],
  ['go', 'Go'],
  ['diff', 'diff'],
]);

const SPOKEN_REST_NOTE = 'The rest is in the chat.';
const MOST_SPOKEN = 2500;
const KEPT_OF_LONGER = 2475;

type Rewrite = [RegExp, string | ((match: string, ...groups: (string | undefined)[]) => string)];

/**
 * The order counts: what is named first can't be mistaken for markup later. A pattern that may fail
 * far behind its beginning takes in what it has read, or a long text would be read again and again.
 */
const REWRITES: readonly Rewrite[] = [
  [/\r\n?/g, '\n'],
  [
    /```([^\n]*)(?:(\n)[\s\S]*?(?:```|$)|$)/g,
    (match, info = '', lineEnd) => (lineEnd ? spokenCodeBlock(info) : match),
  ],
  [/(?:^[ \t]*\|.*\|[ \t]*(?:\n|$))+/gm, ' (a table) \n'],
  [
    /!\[([^\]]*)(?:\](?:\([^)]*(\)|$))?|$)/g,
    (match, text = '', isClosed) => (isClosed ? (text.trim() && text) || 'an image' : match),
  ],
  [
    /\[([^\]]+)(?:\](?:\([^)]*(\)|$))?|$)/g,
    (match, text = '', isClosed) => (isClosed ? text : match),
  ],
  [/<?https?:\/\/[^\s>)]*>?/g, 'a link'],
  [/`([^`\n]+)`/g, '$1'],
  [/(\*\*|__)(.+?)\1/g, '$2'],
  [/(^|[\s(])[*_]([^*_\s][^*_\n]*)[*_](?=[\s).,!?:;]|$)/g, '$1$2'],
  [/~~(.+?)~~/g, '$1'],
  [/^[^\S\n]*(?:-{3,}|\*{3,}|_{3,})[^\S\n]*$/gm, ''],
  // Of a path, only the file. It begins where a word does, or long words would take long.
  [/(?<![\w.@~/-])\/*(?:[\w.@~-]+\/+)+([\w.-]+\.[a-z\d]{1,8})\b/gi, '$1'],
];

export function toSpeakableText(markdown: string): string {
  const plain = REWRITES.reduce(
    (text, [pattern, words]) => text.replace(pattern, words as string),
    markdown,
  );
  const sentences = plain.split('\n').map(speakableLine).filter(Boolean).join(' ');
  return capSpokenText(
    sentences
      .replace(/\s+([.,!?:;])?/g, (blanks, sign?: string) => sign ?? blanks)
      .replace(/\.{2,}/g, '.')
      .replace(/\s{2,}/g, ' ')
      .trim(),
  );
}

function spokenCodeBlock(info: string): string {
  const [tag = ''] = info.trim().split(/\s/);
  const name = SPOKEN_LANGUAGE_NAMES.get(tag.toLowerCase());
  return name ? ` (a ${name} code block) ` : ' (a code block) ';
}

/** Without the sign that makes it a heading, a quote or an item, and with an end. */
function speakableLine(line: string): string {
  const words = line
    .replace(/^\s{0,3}#{1,6}\s+/, '')
    .replace(/^\s*>\s?/, '')
    .replace(/^\s*(?:[-*+]|\d{1,3}[.)])\s+(?:\[[ x]\]\s+)?/i, '')
    .trim();
  return !words || /[.!?:;,]$/.test(words) ? words : `${words}.`;
}

function capSpokenText(text: string): string {
  if (text.length <= MOST_SPOKEN) return text;
  const start = text.slice(0, KEPT_OF_LONGER);
  const sentenceEnd = Math.max(...['. ', '! ', '? '].map((end) => start.lastIndexOf(end)));
  if (sentenceEnd > KEPT_OF_LONGER / 2) {
    return `${start.slice(0, sentenceEnd + 1)} ${SPOKEN_REST_NOTE}`;
  }
  const wordEnd = start.lastIndexOf(' ');
  return `${start.slice(0, wordEnd)}… ${SPOKEN_REST_NOTE}`;
}
