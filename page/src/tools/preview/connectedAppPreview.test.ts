import { expect, test } from 'vitest';
import { connectedAppPreview } from './connectedAppPreview';
import { googleFileUrl } from './googleFileUrl';

const SHEET = 'https://docs.google.com/spreadsheets/d/abc/edit';

test('an email is shown with all who get it, and its source as source', () => {
  const input = {
    sender: 'me@x.example',
    recipient_email: ' ',
    to: 'ana@x.example',
    cc: Array.from({ length: 10 }, (_, index) => `c${index}`),
    bcc: [1, 2],
    subject: 'March',
    body: '<b>Hi</b>',
    is_html: true,
  };
  expect(connectedAppPreview('gmail__GMAIL_SEND_EMAIL', input, undefined, 'running')).toEqual({
    kind: 'email',
    title: 'March',
    fields: [
      { label: 'From', value: 'me@x.example' },
      { label: 'To', value: 'ana@x.example' },
      { label: 'Cc', value: 'c0, c1, c2, c3, c4, c5, c6, c7' },
    ],
    body: '<b>Hi</b>',
    bodyIsHtml: true,
  });
});

test.each([
  ['gmail__GMAIL_SEND_DRAFT', 'Email', 'Email sent'],
  ['gmail__GMAIL_UPDATE_DRAFT', 'Email draft', 'Draft saved · Not sent'],
  ['preview_email', 'Email draft', 'Preview only · Not saved or sent'],
  ['googleslides__GOOGLESLIDES_CREATE_PRESENTATION', 'Presentation', 'Created'],
  ['googledocs__GOOGLEDOCS_UPDATE_EXISTING_DOCUMENT', 'Document', 'Updated'],
])('%s without a title is “%s”, and done it says “%s”', (toolName, title, receipt) => {
  expect(connectedAppPreview(toolName, {}, 'ok', 'ok')).toMatchObject({ title, receipt });
  expect(connectedAppPreview(toolName, {}, 'ok', 'error')?.receipt).toBeUndefined();
});

test('a file is told by the answer first, even when that is JSON within JSON', () => {
  const data = {
    properties: { title: 'Income' },
    updatedRange: 'A1:B2',
    updatedCells: 4,
    spreadsheetUrl: SHEET,
  };
  const tool = 'googlesheets__GOOGLESHEETS_VALUES_UPDATE';
  const output = JSON.stringify({ data: JSON.stringify(data) });
  expect(connectedAppPreview(tool, { title: 'Old', range: 'A1' }, output, 'ok')).toEqual({
    kind: 'spreadsheet',
    title: 'Income',
    fields: [
      { label: 'Range', value: 'A1:B2' },
      { label: 'Cells updated', value: '4' },
    ],
    receipt: 'Updated',
    url: SHEET,
  });
});

test('only a Google file of the right kind can be opened', () => {
  const refused = [
    'http://docs.google.com/spreadsheets/d/abc',
    'https://docs.google.com:8443/spreadsheets/d/abc',
    'https://me@docs.google.com/spreadsheets/d/abc',
    'https://docs.google.com.evil.example/spreadsheets/d/abc',
    'https://docs.google.com/document/d/abc',
    'https://docs.google.com/spreadsheets/u/0/d/abc',
    'https://docs.google.com/spreadsheets/d/a%2Fb',
    'javascript:alert(1)',
    'docs.google.com',
  ];
  expect([SHEET, ...refused].filter((address) => googleFileUrl(address, 'spreadsheet'))).toEqual([
    SHEET,
  ]);
});
