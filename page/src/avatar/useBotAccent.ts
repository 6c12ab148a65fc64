import { useInsertionEffect } from 'react';
import { botAccentPalette, isColor } from './botAccentPalette';

/** Gives the page the selected bot's colour, for as long as that bot is selected. */
export function useBotAccent(color: string | null | undefined): void {
  // Any later, and what has just been measured would have to be laid out again.
  useInsertionEffect(() => wearBotAccent(document.documentElement.style, color), [color]);
}

type Style = Pick<CSSStyleDeclaration, 'getPropertyValue' | 'removeProperty' | 'setProperty'>;

/** Returns what takes the colour off again. */
export function wearBotAccent(style: Style, color: string | null | undefined) {
  if (!color || !isColor(color)) return undefined;
  const before = new Map<string, string>();
  for (const [name, value] of Object.entries(botAccentPalette(color))) {
    const variable = name.startsWith('--bot-') ? name : name.replace('--', '--bot-');
    before.set(variable, style.getPropertyValue(variable));
    style.setProperty(variable, value);
  }
  return () => {
    for (const [variable, value] of before) {
      if (value === '') style.removeProperty(variable);
      else style.setProperty(variable, value);
    }
  };
}
