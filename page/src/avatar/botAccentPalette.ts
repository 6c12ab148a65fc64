// The shades of a bot's colour that stay readable, by the contrast rules of WCAG 2.

const white = '#FFFFFF';
const black = '#000000';
const darkInk = '#1D1830';
const lightInk = '#F4F2FF';
const night = '#101430';

const readable = 4.5;

export const isColor = (color: string) => /^#[\da-f]{6}$/i.test(color);

interface BotAccentPalette {
  '--accent': string;
  '--accent-foreground': string;
  '--accent-control': string;
  '--accent-control-foreground': string;
  '--bot-accent-ink-light': string;
  '--bot-accent-ink-dark': string;
}

export function botAccentPalette(color: string): BotAccentPalette {
  const accent = isColor(color) ? color : black;
  const isDark = relativeLuminance(accent) < 0.35;
  return {
    '--accent': accent,
    '--accent-foreground':
      [white, darkInk].find((ink) => contrastRatio(ink, accent) >= readable) ?? black,
    '--accent-control': isDark ? stepToContrast(accent, white, darkInk) : accent,
    '--accent-control-foreground': isDark ? white : darkInk,
    '--bot-accent-ink-light': stepToContrast(accent, mixColors(accent, white, 0.08), darkInk),
    '--bot-accent-ink-dark': stepToContrast(accent, mixColors(accent, night, 0.26), lightInk),
  };
}

function relativeLuminance(color: string): number {
  const [red, green, blue] = channels(color).map((value) => {
    const share = value / 255;
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  }) as [number, number, number];
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

export function contrastRatio(one: string, other: string): number {
  const luminances = [relativeLuminance(one), relativeLuminance(other)];
  return (Math.max(...luminances) + 0.05) / (Math.min(...luminances) + 0.05);
}

export function mixColors(one: string, other: string, weight: number): string {
  const others = channels(other);
  const mixed = channels(one).map((value, at) =>
    Math.round(value * weight + others[at]! * (1 - weight))
      .toString(16)
      .padStart(2, '0'),
  );
  return `#${mixed.join('')}`;
}

/** The shade nearest to a colour, on its way to the target, that reads on the background. */
function stepToContrast(color: string, background: string, target: string): string {
  for (let step = 0; step <= 100; step++) {
    const candidate = mixColors(target, color, step / 100);
    if (contrastRatio(candidate, background) >= readable) return candidate;
  }
  return target;
}

function channels(color: string): number[] {
  return [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));
}
