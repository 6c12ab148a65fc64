import { expect, test } from 'vitest';
import { attachmentKind } from './attachmentKind';
import { fileTypeArtwork } from './fileTypeArtwork';
import { toolKindArtwork } from './toolKindArtwork';

const fileNameOf = (address: string | undefined) => address?.split('/').at(-1);

test.each([
  ['report.PDF', 'application/pdf', 'PDF document', 'file_type_pdf.svg'],
  ['report.pdf', '', 'File', undefined],
  ['march.csv', 'text/plain', 'Spreadsheet', 'file_type_csv.svg'],
  ['chart.csv', 'image/png', 'Image', 'file_type_csv.svg'],
  ['budget.XLSX', '', 'Spreadsheet', 'file_type_excel.svg'],
  ['deck', 'application/vnd.ms-powerpoint', 'Presentation', undefined],
  ['letter.odt', 'application/octet-stream', 'Document', 'file_type_word.svg'],
  ['hello.eml', 'text/plain', 'Email', 'file_type_text.svg'],
  ['notes.md', 'text/plain', 'Markdown document', 'file_type_markdown.svg'],
  ['rows.json', 'application/json', 'JSON file', undefined],
  ['Makefile', 'application/octet-stream', 'File', undefined],
])('%s sent as "%s" is a %s with the picture %s', (filename, mimeType, label, picture) => {
  const file = { filename, mimeType };
  expect([attachmentKind(file).label, fileNameOf(fileTypeArtwork(file))]).toEqual([label, picture]);
});

test.each([
  ['github__export', 'document', 'google-docs.png'],
  ['GMAIL_SEND_EMAIL', 'connection', 'gmail.svg'],
  ['mail__GMAIL_SEND_EMAIL', 'email', 'gmail.svg'],
  ['gmail__send_email', 'email', 'gmail.svg'],
  ['nobody-knows-it__act', 'connection', undefined],
  ['gmail', 'generic', undefined],
])('the tool %s of the kind %s wears %s', (toolName, kind, picture) => {
  expect(fileNameOf(toolKindArtwork(toolName, kind))).toBe(picture);
});
