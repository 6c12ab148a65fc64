import { expect, test } from 'vitest';
import { AVATAR_COLORS } from './avatarColors';
import { botAccentPalette, contrastRatio, mixColors } from './botAccentPalette';
import { wearBotAccent } from './useBotAccent';

test.each([
  ['#4c6ef5', ['#4c6ef5', '#000000', '#4b6bef', '#FFFFFF', '#4765e1', '#7890f8']],
  ['#d6336c', ['#d6336c', '#FFFFFF', '#d6336c', '#FFFFFF']],
  ['#e8590c', ['#e8590c', '#1D1830', '#ca4f11', '#FFFFFF']],
  ['#ffffff', ['#ffffff', '#1D1830', '#ffffff', '#1D1830']],
  ['red', Object.values(botAccentPalette('#000000'))],
])('%s gives its shades', (color, shades) => {
  expect(Object.values(botAccentPalette(color)).slice(0, shades.length)).toEqual(shades);
});

test.each([...AVATAR_COLORS, '#ffffff', '#000000', '#ffff00'])('text in %s reads', (color) => {
  const palette = botAccentPalette(color);
  const pairs = [
    [palette['--accent-foreground'], color],
    [palette['--accent-control-foreground'], palette['--accent-control']],
    [palette['--bot-accent-ink-light'], mixColors(color, '#FFFFFF', 0.08)],
    [palette['--bot-accent-ink-dark'], mixColors(color, '#101430', 0.26)],
  ] as const;
  for (const [text, ground] of pairs)
    expect(contrastRatio(text, ground)).toBeGreaterThanOrEqual(4.5);
});

test('the page wears a bot’s colour until the bot is left, and then its own again', () => {
  const values = new Map([['--bot-accent', 'teal']]);
  const style = {
    getPropertyValue: (name: string) => values.get(name) ?? '',
    setProperty: (name: string, value: string) => void values.set(name, value),
    removeProperty: (name: string) => (values.delete(name), ''),
  };
  const takeOff = wearBotAccent(style, '#4c6ef5');
  expect(Object.fromEntries(values)).toEqual({
    '--bot-accent': '#4c6ef5',
    '--bot-accent-foreground': '#000000',
    '--bot-accent-control': '#4b6bef',
    '--bot-accent-control-foreground': '#FFFFFF',
    '--bot-accent-ink-light': '#4765e1',
    '--bot-accent-ink-dark': '#7890f8',
  });
  takeOff?.();
  expect([...values]).toEqual([['--bot-accent', 'teal']]);

  wearBotAccent(style, 'red');
  expect([...values]).toEqual([['--bot-accent', 'teal']]);
});
