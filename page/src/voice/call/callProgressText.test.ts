import { expect, test } from 'vitest';
import type { TranscriptPart, TranscriptRowModel } from '../../messages/transcriptRow';
import { callProgressText } from './callProgressText';

const call = (toolName: string, status: 'running' | 'ok') =>
  ({ type: 'tool-call', toolCallId: toolName, toolName, status }) as const;
const said = (text: string): TranscriptPart => ({ type: 'text', text });

const row = (changes: Partial<TranscriptRowModel>, ...parts: TranscriptPart[]) =>
  ({ id: '1', author: 'BOT', live: true, parts, ...changes }) as TranscriptRowModel;

const calls: TranscriptPart = {
  type: 'tool-activity',
  calls: [call('plan_trip', 'running'), call('fs_read', 'ok')],
};

test.each([
  [
    'its running call and its last words',
    [row({}, said('Looking **now**'), calls, said('---'))],
    'Doing: Plan trip (running). Latest words: Looking now.',
  ],
  ['only words', [row({}, said('Hm'))], 'Latest words: Hm.'],
  ['nothing of a teammate', [row({ fromBotId: 'bo' }, said('Hm'))], null],
  ['nothing of what is over', [row({ live: undefined }, said('Hm'))], null],
])('tells %s', (_what, rows, text) => {
  expect(callProgressText(rows)).toBe(text);
});
