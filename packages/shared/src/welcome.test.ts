import { expect, test } from 'vitest';
import { sanitizePublicSpeech } from './public-speech';
import {
  buildWelcomeCopy,
  isWelcomeText,
  WELCOME_COPIES,
  WELCOME_COPY_EN,
  welcomeCopyFor,
} from './welcome';

test.each(Object.entries(WELCOME_COPIES))('the welcome in %s is well formed', (_locale, copy) => {
  const { named, unnamed, lines } = copy.greeting;
  expect(named.match(/\{firstName\}/g)).toHaveLength(1);
  expect(named).toContain('Tovrane');
  expect(unnamed).toContain('Tovrane');

  const [opening, blank, ...items] = copy.guide;
  expect(blank).toBe('');
  expect(items).toHaveLength(5);
  for (const [index, item] of items.entries()) {
    expect(item).toMatch(new RegExp(`^${index + 1}\\. \\*\\*[^*]+\\*\\* [^*]+$`));
  }

  const { TASK, CREW, TOUR } = copy.replies;
  const others = [TASK, CREW, TOUR, copy.taskQuestion, copy.afterGuide, copy.assistantRole];
  for (const text of [...lines, opening, ...items, ...others]) {
    expect(text).toMatch(/^\S.*\S$/);
    expect(text).not.toMatch(/Tovrane|\{/);
  }

  // What the filter of bots' texts changed would no longer be recognised.
  const { greeting, guide } = buildWelcomeCopy(copy);
  for (const text of [...greeting('Ada'), unnamed, guide, ...others]) {
    expect(sanitizePublicSpeech(text)).toBe(text);
  }
});

test('a first name goes into the greeting as it is written', () => {
  const { greeting } = buildWelcomeCopy(WELCOME_COPY_EN);
  expect(greeting('$& Ada')).toEqual([
    'Hi $& Ada, I’m Tovrane.',
    ...WELCOME_COPY_EN.greeting.lines,
  ]);
  expect(greeting('')[0]).toBe('Hi, I’m Tovrane.');
});

test('the guide is recognised in whichever language it was given, and only as a whole', () => {
  const other = { ...WELCOME_COPY_EN, taskQuestion: 'Hva kan jeg hjelpe deg med?' };
  const copies = { da: undefined, en: WELCOME_COPY_EN, nb: other };
  expect(welcomeCopyFor('nb', copies).taskQuestion).toBe(other.taskQuestion);
  expect(welcomeCopyFor('da', copies).taskQuestion).toBe(WELCOME_COPY_EN.taskQuestion);
  expect(isWelcomeText('taskQuestion', other.taskQuestion, copies)).toBe(true);

  const { guide } = welcomeCopyFor(null);
  expect(guide).toMatch(/^Here’s the quick version\.\n\n1\. .*schedule\.$/s);
  expect(isWelcomeText('guide', guide)).toBe(true);
  expect(isWelcomeText('guide', `${guide}\n`)).toBe(false);

  const reworded = { ...WELCOME_COPY_EN, earlier: { guide: { 0: 'Here is how it works.' } } };
  const before = guide.replace('Here’s the quick version.', 'Here is how it works.');
  expect(isWelcomeText('guide', before, { en: reworded })).toBe(true);
  expect(isWelcomeText('guide', guide, { en: reworded })).toBe(true);
});
