// Cuts markup out of a text in one pass. Every search here only moves forward: a model stuck on an
// opening tag repeats it thousands of times, and reading on to the end of the text for each one
// would freeze the page.
import { NATIVE_XML_TOOL_PATTERN, REASONING_NAME_PATTERN } from './patterns';

interface Opening {
  /** The tag's name in lower case; empty for a marker that is no tag, such as "[TOOL_CALLS]". */
  name: string;
  /** What stands between the name and the ">". */
  attributes: string;
  /** Where the tag or marker ends. */
  end: number;
}

const CONTROL_TAG = /<(\/?budget:[a-z0-9_-]+|\/?system[-_]reminder)(?=\/?>|\s)/gi;

export function removeControlBlocks(text: string): string {
  const budgetClosing = searchForward(text, /<\/budget:[a-z0-9_-]+>/gi);
  const reminderClosing = searchForward(text, /<\/system[-_]reminder>/gi);
  return removeMarkup(text, CONTROL_TAG, ({ name, attributes, end }) => {
    if (name.startsWith('/') || attributes === '/') return end;
    const closing = name.startsWith('budget') ? budgetClosing(end) : reminderClosing(end);
    return closing?.end ?? end;
  });
}

const REASONING_TAG = new RegExp(`<(${REASONING_NAME_PATTERN})(?=[\\s>])`, 'gi');
const REASONING_CLOSING = new RegExp(`</(${REASONING_NAME_PATTERN})\\s*>`, 'gi');

export function removePairedReasoning(text: string): string {
  const closing = searchByName(text, REASONING_CLOSING);
  return removeMarkup(text, REASONING_TAG, ({ name, end }) => closing(name, end)?.end);
}

export function removeUnterminatedReasoning(text: string): string {
  return removeMarkup(text, REASONING_TAG, () => text.length);
}

const CALL_NAMES = 'tool_call|tool_use|function_calls|invoke';
const TOOL_OPENING = new RegExp(
  [
    `<((?:${CALL_NAMES}|${NATIVE_XML_TOOL_PATTERN})(?=[\\s>])|function(?==[a-z0-9_.-]))`,
    '<\\|(?:tool_call|python_tag|tool_calls_begin)\\|>',
    '<｜tool▁calls▁begin｜>',
    '\\[TOOL_CALLS\\](?=\\s*[{[])',
  ].join('|'),
  'gi',
);
const TOOL_CLOSING = new RegExp(`</(${CALL_NAMES}|function|${NATIVE_XML_TOOL_PATTERN})\\s*>`, 'gi');
const NATIVE_TOOL_CLOSING = new RegExp(`</(?:${NATIVE_XML_TOOL_PATTERN})\\s*>`, 'gi');

export function removeToolMarkup(text: string): string {
  const closing = searchByName(text, TOOL_CLOSING);
  const nativeToolClosing = searchForward(text, NATIVE_TOOL_CLOSING);
  const payloadStart = searchForward(text, />\s*[{[]/g);

  return removeMarkup(text, TOOL_OPENING, ({ name, attributes, end }) => {
    switch (name) {
      case '':
        return text.length;
      case 'tool_call':
      case 'tool_use': {
        const payload = payloadStart(end - 1);
        return closing(name, end)?.end ?? (payload?.start === end - 1 ? payload.end : undefined);
      }
      case 'invoke':
        return attributes ? (closing(name, end)?.end ?? text.length) : undefined;
      case 'function':
      case 'function_calls':
        return closing(name, end)?.end ?? text.length;
      default:
        // One of the bots' own tools. Without attributes the tag may be a word of the answer.
        if (!attributes) return closing(name, end)?.end;
        return attributes.endsWith('/') ? end : (nativeToolClosing(end)?.end ?? text.length);
    }
  });
}

/**
 * Removes what begins with one of the openings and ends where `endOf` says; an opening for which
 * it gives no end stays. The opening's pattern captures the tag's name and stops right after it.
 */
function removeMarkup(
  text: string,
  openings: RegExp,
  endOf: (opening: Opening) => number | undefined,
): string {
  const tagEnd = searchForward(text, />/g);
  let kept = '';
  let position = 0;
  for (const match of text.matchAll(openings)) {
    if (match.index < position) continue;
    const name = match[1]?.toLowerCase() ?? '';
    const nameEnd = match.index + match[0].length;
    const end = name ? tagEnd(nameEnd)?.end : nameEnd;
    if (end === undefined) continue;
    const attributes = text.slice(nameEnd, end - 1);
    const removedEnd = endOf({ name, attributes, end });
    if (removedEnd === undefined) continue;
    kept += text.slice(position, match.index);
    position = removedEnd;
  }
  return kept + text.slice(position);
}

interface Span {
  start: number;
  end: number;
}

/** Gives the first match that starts at or after a position, which must not decrease between calls. */
type Search = (position: number) => Span | undefined;

function searchForward(text: string, pattern: RegExp): Search {
  let search: Search | undefined;
  return (position) => {
    search ??= firstFrom(text.matchAll(pattern));
    return search(position);
  };
}

/** The same for each name that the pattern captures. */
function searchByName(
  text: string,
  pattern: RegExp,
): (name: string, position: number) => Span | undefined {
  let searches: Map<string, Search> | undefined;
  return (name, position) => {
    if (!searches) {
      const matches = new Map<string, RegExpExecArray[]>();
      for (const match of text.matchAll(pattern)) {
        const key = match[1]?.toLowerCase() ?? '';
        const ofName = matches.get(key);
        if (ofName) ofName.push(match);
        else matches.set(key, [match]);
      }
      searches = new Map(Array.from(matches, ([key, found]) => [key, firstFrom(found.values())]));
    }
    return searches.get(name)?.(position);
  };
}

function firstFrom(matches: Iterator<RegExpExecArray, undefined>): Search {
  let match: RegExpExecArray | undefined;
  return (position) => {
    while (!match || match.index < position) {
      match = matches.next().value;
      if (!match) return undefined;
    }
    return { start: match.index, end: match.index + match[0].length };
  };
}
