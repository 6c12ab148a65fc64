import { expect, test } from 'vitest';
import { documentBodyWithoutTitle, documentTitle } from './documentTitle';

test.each([
  [
    '\n \n  ## The **March** [report](https://example.com) ##\n\n\n  - one\n',
    'The March report',
    '  - one\n',
  ],
  ['# Learning C#', 'Learning C#', ''],
  ['# **_Both_** of `final_report_2`\r\nText', 'Both of final_report_2', 'Text'],
  ['# ![](chart.png)\nText', 'notes.md', 'Text'],
  ['### Too deep\nText', 'notes.md', '### Too deep\nText'],
  ['\nHello\n# Later', 'notes.md', '\nHello\n# Later'],
  ['#hashtag', 'notes.md', '#hashtag'],
  [' \n\n', 'notes.md', ' \n\n'],
])('%j is called %s', (markdown, title, body) => {
  expect(documentTitle(markdown, 'notes.md')).toBe(title);
  expect(documentBodyWithoutTitle(markdown)).toBe(body);
});
