import type { SessionUpdate, ToolCallContent } from '@agentclientprotocol/sdk';
import type { LocalConnectorReportMode } from '@tovrane/shared/connectors';
import { describe, expect, test } from 'vitest';
import { AcpSessionProjector } from './sessionProjector';

const CWD = '/home/robin/shop';

function report(updates: SessionUpdate[], reportMode: LocalConnectorReportMode = 'summary') {
  const projector = new AcpSessionProjector(CWD, reportMode);
  const events = updates.flatMap((update) => projector.apply('session', update));
  const output = projector.finalize({
    status: 'completed',
    acpSessionId: 'session',
    durationMs: 1.6,
  });
  return { events, ...output };
}

const says = (text: string, messageId?: string): SessionUpdate => ({
  sessionUpdate: 'agent_message_chunk',
  content: { type: 'text', text },
  messageId,
});

describe('the summary', () => {
  test.each<[string, SessionUpdate[], string]>([
    ['joins what belongs together', [says('Two '), says('parts.')], 'Two parts.'],
    ['is the message that began last', [says('A', 'a'), says('B', 'b'), says('!', 'a')], 'B'],
    ['is never blank', [says('A', 'a'), says(' \n', 'b')], 'A'],
    ['is empty when nothing was said', [], ''],
    [
      'leaves out code',
      [says('Before\n```js\nsecret\n```\nafter ~~~\nsecret')],
      'Before\n[code omitted: summary-only reporting]\nafter [code omitted: summary-only reporting]',
    ],
    [
      'leaves out code that quotes code',
      [says('````md\n```js\nsecret\n```\n````\nAfter')],
      '[code omitted: summary-only reporting]\nAfter',
    ],
    ['is cut to its bound', [says('x'.repeat(5000))], `${'x'.repeat(3999)}…`],
    [
      'is never cut in the middle of a character',
      [says('🙂'.repeat(2001))],
      `${'🙂'.repeat(1999)}…`,
    ],
  ])('%s', (_case, updates, summary) => {
    expect(report(updates).summary).toBe(summary);
  });

  test('is whole in a full report', () => {
    const text = `\`\`\`\n${'x'.repeat(5000)}\n\`\`\``;
    expect(report([says(text)], 'full').summary).toBe(text);
  });
});

test('files are told by their place in the folder, and those outside only by their names', () => {
  const edit = (path: string, number: number): SessionUpdate => ({
    sessionUpdate: 'tool_call',
    toolCallId: String(number),
    title: 'Edit',
    kind: 'edit',
    locations: [{ path }],
  });
  const paths = [`${CWD}/src/b.ts`, 'a.ts', CWD, `${CWD}-other/key.pem`, '../up.ts', ' '];
  expect(report(paths.map(edit)).filesChanged).toEqual(['a.ts', 'key.pem', 'src/b.ts', 'up.ts']);
});

test('what an agent still asks for when it ends has not been done', () => {
  const projector = new AcpSessionProjector(CWD, 'summary');
  projector.apply('session', {
    sessionUpdate: 'tool_call',
    toolCallId: 'edit',
    title: 'Edit',
    kind: 'edit',
    locations: [{ path: 'prices.txt' }],
  });
  expect(projector.filesChangedCount).toBe(1);
  projector.ask('session', { toolCallId: 'edit' });
  expect(projector.filesChangedCount).toBe(0);
  projector.answer('edit', true);
  expect(projector.filesChangedCount).toBe(1);
});

test('a tool call is one step, however often it is updated', () => {
  const { events, steps, commandsRun } = report([
    {
      sessionUpdate: 'tool_call',
      toolCallId: 'tests',
      title: 'npm\n\ttest',
      kind: 'execute',
    },
    { sessionUpdate: 'tool_call_update', toolCallId: 'unannounced', title: null },
    { sessionUpdate: 'tool_call_update', toolCallId: 'unannounced', kind: 'read' },
    { sessionUpdate: 'tool_call_update', toolCallId: 'tests', status: 'completed' },
  ]);
  expect(events).toEqual([
    {
      kind: 'step',
      acpSessionId: 'session',
      step: 1,
      toolKind: 'execute',
      toolName: 'shell',
      title: 'npm test',
      target: 'npm test',
      filesChangedCount: 0,
    },
    {
      kind: 'step',
      acpSessionId: 'session',
      step: 2,
      toolKind: 'other',
      toolName: 'acp_tool',
      title: 'other',
      filesChangedCount: 0,
    },
  ]);
  expect(steps).toBe(2);
  expect(commandsRun).toEqual([{ command: 'npm test', status: 'completed' }]);
});

test('only a full report has excerpts, and they stay within their bounds', () => {
  const lines = Array.from({ length: 30 }, (_, number) => `line ${number + 1}`);
  const change = (path: string, newText: string): ToolCallContent => ({
    type: 'diff',
    path,
    oldText: 'old',
    newText,
  });
  const updates: SessionUpdate[] = [
    says('Reading.'),
    {
      sessionUpdate: 'tool_call',
      toolCallId: 'edit',
      title: 'Edit',
      content: [
        { type: 'content', content: { type: 'text', text: 'Found it.' } },
        change('a.ts', lines.join('\n')),
        ...Array.from({ length: 6 }, () => change('b.ts', 'x'.repeat(3000))),
      ],
    },
  ];
  const full = report(updates, 'full');
  expect(full.transcriptExcerpt).toBe('Reading.\n[tool:Edit]\nFound it.');
  expect(full.diffExcerpt).toContain('--- a.ts\n- old\n+ line 1\n');
  expect(full.diffExcerpt).toContain('+ line 20\n\n--- b.ts');
  expect(full.diffExcerpt).toHaveLength(8000);

  const summary = report(updates);
  expect(summary).not.toHaveProperty('transcriptExcerpt');
  expect(summary).not.toHaveProperty('diffExcerpt');
  expect(summary.filesChanged).toEqual(['a.ts', 'b.ts']);
});
