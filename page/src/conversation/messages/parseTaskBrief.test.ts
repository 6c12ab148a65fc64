import { expect, test } from 'vitest';
import { parseTaskBrief } from './parseTaskBrief';

test.each([
  [
    'Task:  Draw the screen \nDue: Friday\nTwo drafts.\n\nOne for gloves.\n\nTask id: ck1',
    { title: 'Draw the screen', context: 'Due: Friday', body: 'Two drafts.\n\nOne for gloves.' },
  ],
  [
    'Task: Draw the screen\nSize: 64 points\nNo menu.',
    { title: 'Draw the screen', context: null, body: 'Size: 64 points\nNo menu.' },
  ],
  ['Task: Draw the screen', { title: 'Draw the screen', context: null, body: '' }],
  ['Please draw.\n\nTask id: ck1', { title: '', context: null, body: 'Please draw.' }],
  [
    'Keep\n\nTask id: this\n\nTask id: ck1',
    { title: '', context: null, body: 'Keep\n\nTask id: this' },
  ],
])('%j is taken apart', (text, brief) => {
  expect(parseTaskBrief(text)).toEqual(brief);
});
