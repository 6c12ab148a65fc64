import { File, FileCode, FileText, FileType, Image } from 'lucide-react';
import { expect, test } from 'vitest';
import { attachmentIconFor } from './attachmentIconFor';

test.each([
  [undefined, 'REPORT.PDF', FileType],
  ['application/json', 'data.json', FileCode],
  ['text/x-unknown', 'notes.unknown', FileText],
  ['image/png', 'archive.zip', Image],
  [undefined, 'zip', File],
  [undefined, undefined, File],
])('the icon of %s named %s', (mimeType, name, icon) => {
  expect(attachmentIconFor(mimeType, name)).toBe(icon);
});
