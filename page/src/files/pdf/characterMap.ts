const FOLDER = '../../../../node_modules/pdfjs-dist/cmaps';

const MAPS = import.meta.glob<string>('../../../../node_modules/pdfjs-dist/cmaps/*.bcmap', {
  eager: true,
  query: '?url&inline',
  import: 'default',
});

/**
 * Which characters the codes of a Chinese, Japanese or Korean text stand for. Together the
 * maps are larger than the renderer, and few documents need one.
 */
export function characterMap(file: string): Uint8Array {
  const address = MAPS[`${FOLDER}/${file}`];
  if (address === undefined) throw new Error(`There is no character map ${file}.`);
  const bytes = atob(address.slice(address.indexOf(',') + 1));
  return Uint8Array.from(bytes, (character) => character.charCodeAt(0));
}
