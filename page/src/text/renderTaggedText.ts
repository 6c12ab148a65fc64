import { createElement, Fragment, type ReactNode } from 'react';

/** Gives the parts of a text that stand between tags, such as <code>, the look of their tag. */
export function renderTaggedText(
  text: string,
  renderers: Partial<Record<string, (inner: string) => ReactNode>>,
): ReactNode {
  const pieces: ReactNode[] = [];
  let end = 0;
  for (const match of text.matchAll(/<(\w+)>(.*?)<\/\1>/gs)) {
    const [whole, tag = '', inner = ''] = match;
    const render = renderers[tag];
    pieces.push(text.slice(end, match.index), render ? render(inner) : inner);
    end = match.index + whole.length;
  }
  return createElement(Fragment, null, ...pieces, text.slice(end));
}
