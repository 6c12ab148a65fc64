import type { BotWithSandbox } from '@tovrane/shared/rest';
import { expect, test } from 'vitest';
import { translate } from '../../text/translation';
import { buildCrewRow } from './crewRow';

const createdAt = new Date(2026, 2, 1, 9, 5);

const numbersTo = (last: number) => Array.from({ length: last + 1 }, (_, number) => number);

test.each([
  ['<think>hm</think> Saved to /home/bot/out.csv ', createdAt, 'Saved to out.csv', '9:05 AM'],
  ['```ts\nsave();\n```', createdAt, 'save();', '9:05 AM'],
  ['<think>hm</think>', createdAt, 'Researcher', '9:05 AM'],
  [numbersTo(99).join('\n\n'), createdAt, `${numbersTo(56).join(' ')}…`, '9:05 AM'],
  ['Hello', new Date(Number.NaN), 'Hello', ''],
  [null, createdAt, 'Researcher', ''],
])('a bot that last said %j at %s', (text, createdAt, preview, timeLabel) => {
  const thread = { id: 't', preview: text === null ? null : { text, createdAt } };
  const bot = { id: 'ada', role: 'Researcher', thread } as BotWithSandbox;
  expect(buildCrewRow(bot, translate)).toEqual({ id: 'ada', bot, preview, timeLabel });
});
