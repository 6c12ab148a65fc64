import { expect, test } from 'vitest';
import { clipboardImageFiles } from './clipboardImageFiles';

const file = (name: string, type: string) => new File(['x'], name, { type });

/** What the clipboard gives: items, and beside them the files that a file manager copied. */
function paste(itemFiles: File[], files: File[] = []) {
  const items = itemFiles.map((item) => ({
    kind: 'file',
    type: item.type,
    getAsFile: () => item,
  }));
  const clipboardData = { items, files, getData: () => '' } as unknown as DataTransfer;
  return clipboardImageFiles({ clipboardData }).map(({ name, type }) => `${name} ${type}`);
}

test('pasted images get a name when they have none', () => {
  expect(
    paste([file('', 'image/png'), file('map.png', 'image/png'), file('', 'image/svg+xml')]),
  ).toEqual([
    'pasted-image-1.png image/png',
    'map.png image/png',
    'pasted-image-3.svg image/svg+xml',
  ]);
});

test('the files count only when no item is an image', () => {
  const map = file('map.png', 'image/png');
  expect(paste([file('a.txt', 'text/plain')], [map])).toEqual(['map.png image/png']);
  expect(paste([map], [map])).toHaveLength(1);
  expect(paste([], [file('a.txt', 'text/plain')])).toEqual([]);
});
