// In a line that runs from right to left, the order of a name or an address must
// neither change nor change that of the words beside it: each stands in marks of its own.
const ITS_OWN_DIRECTION = '\u2068';
const LEFT_TO_RIGHT = '\u2066';
const END = '\u2069';
const RIGHT_TO_LEFT = '\u200F';

/** Whatever isn't written in the language's own letters: “@{bot}”, “Node.js 22”, “{step}/{max}”. */
const WORD = /(?:--|[\w{@#/~:+⌘])[\w{}@#/~:+.⌘-]*[\w}/]/.source;
/** What stands in a tag is drawn by itself and may be a command to copy: it stays as it is. */
const FOREIGN = new RegExp(
  String.raw`<(\w+)>.*?</\1>|(?<![<\w}])${WORD}(?: (?:${WORD}|\w))*`,
  'gs',
);
/** “Tovrane” at the beginning would turn the whole text where the first letter decides. */
const BEGINS_FOREIGN =
  /^(?:\{\w+\}|[^{\p{L}])*\p{Script=Latin}.*[\p{Script=Hebrew}\p{Script=Arabic}]/su;
/** After a comma, “Gmail, Notion” goes on to the left as the words around it do. */
const NEXT_FOREIGN = /(?<=\w[,،]) (?=\w)/g;
const PLACEHOLDER = /\{\w+\}/g;
/** Keep their order without marks. */
const PLAIN_LATIN = /^[a-z]\w*(?: \w+)*$/i;
const PLAIN_VALUES = /^(?:\d+|(?:\{\w+\})+)$/;

/** A value that brings the sign between itself and the text, as “ · 12 MB” does, keeps that outside. */
export const setValueApart = (value: string): string =>
  value.replace(/^( · )?(.+)$/s, `$1${ITS_OWN_DIRECTION}$2${END}`);

/** Urdu writes “9:47 AM” in Latin letters, which would stand as “AM 9:47” in its lines. */
export const setTimeApart = (text: string): string =>
  text.replace(/\d+:\d+\s[AP]M/, `${LEFT_TO_RIGHT}$&${END}`);

export const setTechnicalApart = (text: string): string =>
  (BEGINS_FOREIGN.test(text) ? RIGHT_TO_LEFT : '') +
  text.replaceAll(NEXT_FOREIGN, `${RIGHT_TO_LEFT} `).replaceAll(FOREIGN, (piece) => {
    if (piece.startsWith('<')) return piece;
    if (/[a-z]/i.test(piece.replaceAll(PLACEHOLDER, ''))) return leftToRight(piece, PLAIN_LATIN);
    return piece.replaceAll(/\S+/g, (word) => leftToRight(word, PLAIN_VALUES));
  });

const leftToRight = (piece: string, plain: RegExp) =>
  plain.test(piece) ? piece : LEFT_TO_RIGHT + piece + END;
