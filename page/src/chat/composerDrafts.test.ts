import { expect, onTestFinished, test, vi } from 'vitest';
import { applyComposerSeed, createComposerDrafts } from './composerDrafts';

test.each([
  ['Hello  ', { text: 'Go', mode: 'append' as const }, 'Hello\n\nGo'],
  [' \n', { text: 'Go', mode: 'append' as const }, 'Go'],
  ['Hello', { text: 'Go' }, 'Go'],
  ['Hello ', { text: '' }, 'Hello '],
])('%j seeded with %j reads %j', (draft, seed, expected) => {
  expect(applyComposerSeed(draft, seed)).toBe(expected);
});

test('what would take a person elsewhere waits until their message is done, if they are still there', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const drafts = createComposerDrafts();
  const gone: string[] = [];
  const go = (where: string) => drafts.afterWriting(() => gone.push(where));
  drafts.showField('ada', () => true);
  go('at once');
  drafts.write('ada', 'Hel');
  go('later');
  go('never')();
  drafts.write('ada', '');
  vi.advanceTimersByTime(1000);
  drafts.write('ada', 'Hello');
  vi.advanceTimersByTime(60_000);
  expect(gone).toEqual(['at once']);
  drafts.write('ada', '');
  vi.advanceTimersByTime(60_000);
  expect(gone).toEqual(['at once', 'later']);

  drafts.write('ada', 'Hello');
  go('too late');
  drafts.showField('bo', () => true);
  drafts.write('ada', '');
  vi.advanceTimersByTime(60_000);
  expect(gone).toEqual(['at once', 'later']);
});
