/*
 * Pins down how a message becomes a title and a quoted brief, above all at the length limits.
 */
import { expect, test } from 'vitest';
import { suggestedTaskTitle, taskDraftFromMessage } from './taskFromMessage';

/**
 * 100 characters with a single space at index firstLength. At 60 it lies past half of 80 and ends
 * the title; at exactly 40 it does not.
 */
const words = (firstLength: number) => `${'a'.repeat(firstLength)} ${'b'.repeat(99 - firstLength)}`;

test.each([
  ['\n \n## Ship the **map** `today`\nand more', 'Ship the map today'],
  ['> 3) still a list', '3) still a list'],
  ['12. Call Mina', 'Call Mina'],
  ['#5 is broken', '#5 is broken'],
  ['a'.repeat(80), 'a'.repeat(80)],
  [words(60), `${'a'.repeat(60)}…`],
  [words(40), `${words(40).slice(0, 80)}…`],
  [' \n\n', ''],
])('%j suggests “%s”', (content, title) => {
  expect(suggestedTaskTitle(content)).toBe(title);
});

// With its quote mark the long line has 20,002 characters before the cut.
test('quotes a message line by line, as far as a brief may go', () => {
  expect(taskDraftFromMessage(' First\n\nthird\n').brief).toBe('> First\n>\n> third');
  expect(taskDraftFromMessage('x'.repeat(20_000)).brief).toHaveLength(20_000);
});
