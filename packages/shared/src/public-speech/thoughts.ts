// Models think in code, too. It goes with the thought, while an answer keeps its own.
import { CODE_SPAN_RE, REASONING_NAME_PATTERN } from './patterns';

/** Whichever begins first: a thought in code is part of the answer, code in a thought is not. */
const CODE_OR_THOUGHT = new RegExp(
  `${CODE_SPAN_RE.source}|<(${REASONING_NAME_PATTERN})(?:\\s[^<>]*)?>[^]*?(</\\2\\s*>|$)`,
  'gi',
);

/** The name is captured if it closes. */
const FIRST_REASONING_TAG = new RegExp(
  `<(?:${REASONING_NAME_PATTERN})[\\s>]|</(${REASONING_NAME_PATTERN})\\s*>`,
  'i',
);

const GROWING_CODE = /(?:```|~~~)[^]*$|`[^`\n]*$/;

const withoutCode = (text: string) => text.replaceAll(CODE_SPAN_RE, '').replace(GROWING_CODE, '');

/** Leaves nothing in a thought that would pass for the answer’s own code or tags. */
export function withPlainThoughts(text: string): string {
  const [, closedFirst] = FIRST_REASONING_TAG.exec(withoutCode(text)) ?? [];
  // Some models begin to think before their text does.
  const unwritten = closedFirst ? `<${closedFirst}>` : '';
  const whole = unwritten + text;
  let answerStart = 0;
  return whole
    .replaceAll(CODE_OR_THOUGHT, (part, code, name, closing, start) => {
      if (code) return part;
      const isFirst = whole.slice(answerStart, start).trim() === '';
      if (isFirst) answerStart = start + part.length;
      if (closing && (isFirst || withoutCode(part).endsWith(closing))) return `<${name}>${closing}`;
      // A tag that nothing closes may be a word of the answer, unless the text begins with it.
      return isFirst ? part.replaceAll(/[`~]/g, '') : part;
    })
    .slice(unwritten.length);
}
