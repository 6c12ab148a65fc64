// Models think in code, too. It goes with the thought, while an answer keeps its own.
import { removePairedReasoning } from './markup';
import { CODE_SPAN_RE, REASONING_NAME_PATTERN } from './patterns';

const OPENED = `<(${REASONING_NAME_PATTERN})(?:\\s[^<>]*)?>[^]*?`;
const THOUGHT = new RegExp(`${OPENED}(?:</\\1\\s*>|($))`, 'gi');
const FIRST_THOUGHT = new RegExp(`^\\s*${OPENED}</\\1\\s*>`, 'i');
/** Some models begin to think before their text does. */
const UNOPENED_THOUGHT = new RegExp(
  `^(?:(?!<(?:${REASONING_NAME_PATTERN})[\\s>])[^])*?</(?:${REASONING_NAME_PATTERN})\\s*>`,
  'i',
);

const GROWING_CODE = /(?:```|~~~)[^]*$|`[^`\n]*$/;

const blank = (code: string) => ' '.repeat(code.length);

/** Everything else keeps its place, and no tag in code counts. */
const withBlankCode = (text: string) =>
  text.replaceAll(CODE_SPAN_RE, blank).replace(GROWING_CODE, blank);

const withoutMarks = (text: string) => text.replaceAll(/[`~]/g, '');

/** Turns what the model thought into mere prose, which is removed as such. */
export function withPlainThoughts(text: string): string {
  const prose = withBlankCode(text);
  const [first = ''] =
    FIRST_THOUGHT.exec(prose) ??
    UNOPENED_THOUGHT.exec(prose) ??
    // Where it has left its code open, the answer's code seems to begin in it.
    FIRST_THOUGHT.exec(text) ??
    [];
  const answer = text.slice(first.length);
  let plain = withoutMarks(first);
  let position = 0;
  for (const { 0: thought, 2: open, index } of withBlankCode(answer).matchAll(THOUGHT)) {
    plain += answer.slice(position, index);
    position = index;
    const isOpen = open !== undefined;
    // In the middle of an answer, a tag that nothing closes may be a word of it.
    if (isOpen && removePairedReasoning(plain).trim() !== '') break;
    plain += isOpen ? withoutMarks(answer.slice(index)) : thought;
    position += thought.length;
  }
  return plain + answer.slice(position);
}
