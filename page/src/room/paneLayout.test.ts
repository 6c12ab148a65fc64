import { expect, test } from 'vitest';
import { DEFAULT_PANE_LAYOUT, fitPaneLayout, parsePaneLayout, resizePane } from './paneLayout';

const panes = (sidebarWidth: number, railWidth: number) => ({ sidebarWidth, railWidth });

test.each([
  [1200, panes(256, 456)],
  [1000, panes(256, 320)],
  [900, panes(176, 300)],
  [790, panes(72, 300)],
  [0, panes(256, 456)],
])('in a window of %i px the default panes are %j', (width, fitted) => {
  expect(fitPaneLayout(DEFAULT_PANE_LAYOUT, width)).toEqual(fitted);
});

test('a pane grows no further than the main column allows', () => {
  expect(resizePane(DEFAULT_PANE_LAYOUT, 'sidebar', 300, 1000)).toEqual(panes(120, 456));
  expect(resizePane(DEFAULT_PANE_LAYOUT, 'rail', Number.NaN, 1200)).toEqual(panes(256, 456));
});

test.each([
  ['{"sidebarWidth":500}', panes(360, 456)],
  ['{"sidebarWidth":"wide","railWidth":350.4}', panes(256, 350)],
  ['[1]', panes(256, 456)],
  ['half a te', panes(256, 456)],
])('%s is read as %j', (text, layout) => {
  expect(fitPaneLayout(parsePaneLayout(text) ?? {})).toEqual(layout);
});
