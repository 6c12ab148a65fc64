/*
 * Renders the returned node to static markup, so that kept tags, dropped unknown tags and an
 * escaped stray bracket can be compared as plain strings.
 */
import { createElement } from 'react';
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { renderTaggedText } from './renderTaggedText';

const code = (inner: string) => createElement('code', null, inner);

test.each([
  ['Run <code>a\nb</code> or <code>c</code>.', 'Run <code>a\nb</code> or <code>c</code>.'],
  ['See <link>this</link>.', 'See this.'],
  ['1 <b 2', '1 &lt;b 2'],
])('"%s" is drawn as %s', (text, drawn) => {
  expect(renderToStaticMarkup(renderTaggedText(text, { code }))).toBe(drawn);
});
