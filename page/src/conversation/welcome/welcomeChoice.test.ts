import { welcomeCopyFor } from '@tovrane/shared/welcome';
import { expect, test } from 'vitest';
import type { TranscriptRowModel } from '../../messages/transcriptRow';
import { welcomeChoice } from './welcomeChoice';

const bot = (text: string, more: Partial<TranscriptRowModel> = {}) =>
  ({ author: 'BOT', parts: [{ type: 'text', text }], ...more }) as TranscriptRowModel;
const hello = bot('Hi, I’m Tovrane.');
const guide = bot(welcomeCopyFor('en').guide);
const germanQuestion = bot(welcomeCopyFor('de').taskQuestion);

test.each([
  ['a greeting', true, [hello], ['TASK', 'CREW', 'TOUR']],
  ['what follows the tour', true, [hello, guide, bot('Try something?')], ['TASK', 'CREW']],
  ['an answer under way', true, [hello, bot('I', { live: true })], null],
  ['the person’s own words', true, [hello, bot('Hello', { author: 'USER' })], null],
  ['silence', true, [], null],
  ['the question for a task, in any language', false, [germanQuestion], 'starting-points'],
  ['any other message after the welcome', false, [hello], null],
])('after %s', (_, isWelcoming, rows, expected) => {
  const choice = welcomeChoice(isWelcoming, rows);
  expect(choice?.kind === 'replies' ? choice.replies : (choice?.kind ?? null)).toEqual(expected);
});
