/*
 * Checks both sides of the replacement: invisible or direction-turning characters become their
 * codes, while joiners between letters of joining scripts and emoji sequences pass unchanged.
 */
import { expect, test } from 'vitest';
import { showHiddenCharacters } from './showHiddenCharacters';

test.each([
  ['echo \u202E/ fr- mr', 'echo [U+202E]/ fr- mr'],
  ['a\u2066b\u2069\u200F\u061C', 'a[U+2066]b[U+2069][U+200F][U+061C]'],
  ['r\u200Bm \u00ADx\uFEFF', 'r[U+200B]m [U+00AD]x[U+FEFF]'],
  ['ls\u{E0063}\u3164', 'ls[U+E0063][U+3164]'],
  ['نا\u200C, p\u200Ca\u200Dy', 'نا[U+200C], p[U+200C]a[U+200D]y'],
  ['safe\rrm -r .', 'safe[U+000D]rm -r .'],
  ['clear\u001B[2J\u2028', 'clear[U+001B][2J[U+2028]'],
])('%j is read as %s', (text, shown) => {
  expect(showHiddenCharacters(text)).toBe(shown);
});

// The \r here is followed by \n and stays; the lone one above is written out.
test('what can be seen stays as it is', () => {
  const text = 'if [ 1 ]; then\r\n\techo "Grüße, שלום, می\u200Cخواهم, क्\u200Dष, 1️⃣ 👩🏽‍💻 ❤️ 漢字"\nfi';
  expect(showHiddenCharacters(text)).toBe(text);
});
