/** Each is dark enough for white letters. */
const PLUGIN_MONOGRAM_COLOURS = [
  '#3B6FD4',
  '#177A63',
  '#8B4BC7',
  '#B03A5B',
  '#1F7A3D',
  '#B45309',
  '#2563A8',
  '#7A3FA8',
  '#0F766E',
  '#A63D2F',
  '#4B5FA8',
  '#5C6E1F',
] as const;

/** What stands for a plugin without a picture. Its colour stays the same wherever it is shown. */
export function pluginMonogram({ name, slug }: { name: string; slug: string }) {
  const letters = name.replaceAll(/[^A-Za-z0-9]/g, '') || slug || '?';
  return {
    initial: letters.slice(0, 2).toUpperCase(),
    color: PLUGIN_MONOGRAM_COLOURS[fnv1a(slug) % PLUGIN_MONOGRAM_COLOURS.length]!,
  };
}

function fnv1a(text: string): number {
  let hash = 2166136261;
  for (let index = 0; index < text.length; index += 1) {
    hash = Math.imul(hash ^ text.charCodeAt(index), 16777619);
  }
  return hash >>> 0;
}
