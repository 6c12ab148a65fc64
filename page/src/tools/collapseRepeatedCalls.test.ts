/*
 * Checks which tool calls collapseRepeatedCalls folds into one card, by comparing the id of the
 * row that is left and the number of attempts it stands for. The order of the pairs matters too,
 * since a repeated call moves to the place of its last attempt.
 */
import { expect, test } from 'vitest';
import type { PartRenderContext } from '../messages/partRenderers';
import type { ToolCallRow } from '../messages/transcriptRow';
import { collapseRepeatedCalls } from './collapseRepeatedCalls';

/**
 * Holds just the two fields given here, hence the double cast.
 */
const context = {
  streaming: true,
  pendingToolCalls: new Set<string>(),
} as unknown as PartRenderContext;
/**
 * Subject and tool are the same for all, so only the recipient can keep two of these emails apart;
 * the body is no part of the comparison.
 */
const email = (toolCallId: string, to: string, body: string): ToolCallRow => ({
  type: 'tool-call',
  toolCallId,
  toolName: 'preview_email',
  input: { to, subject: 'March', body },
  status: 'ok',
});

// The second email to ana removes the first from the results and is added at the end with count 2,
// which leaves ben's in front.
test('attempts at one email are one card, where the last of them stands', () => {
  const rows = [
    email('first', 'ana', 'Hi'),
    email('other', 'ben', 'Hi'),
    email('second', 'ana', 'Hello'),
  ];
  expect(
    collapseRepeatedCalls(rows, context).map(({ row, count }) => [row.toolCallId, count]),
  ).toEqual([
    ['other', 1],
    ['second', 2],
  ]);
});

test('files of one title stay apart, and a failed attempt joins the one that worked', () => {
  // No title is given, so the spreadsheet id is what tells pay from plan.
  const write = (toolCallId: string, spreadsheet_id: string): ToolCallRow => ({
    type: 'tool-call',
    toolCallId,
    toolName: 'googlesheets__GOOGLESHEETS_VALUES_UPDATE',
    input: { spreadsheet_id },
    status: 'ok',
  });
  // Without a file the call has failed and has no output, hence no file id that could keep it
  // apart from a later attempt.
  const create = (toolCallId: string, file?: string): ToolCallRow => ({
    type: 'tool-call',
    toolCallId,
    toolName: 'googledocs__GOOGLEDOCS_CREATE_DOCUMENT',
    input: { title: 'Notes' },
    ...(file
      ? { status: 'ok', output: `{"documentUrl":"https://docs.google.com/document/d/${file}"}` }
      : { status: 'error' }),
  });
  // The failed attempt has no id and is taken up by made, which brings x. When another comes with
  // y, x differs from it, so it starts a card of its own.
  const rows = [
    write('pay', 'a'),
    write('plan', 'b'),
    write('pay again', 'a'),
    create('failed'),
    create('made', 'x'),
    create('another', 'y'),
  ];
  expect(
    collapseRepeatedCalls(rows, context).map(({ row, count }) => [row.toolCallId, count]),
  ).toEqual([
    ['plan', 1],
    ['pay again', 2],
    ['made', 2],
    ['another', 1],
  ]);
});
