import { expect, test } from 'vitest';
import {
  removeControlBlocks,
  removePairedReasoning,
  removeToolMarkup,
  removeUnterminatedReasoning,
} from './markup';
import {
  CONTROL_BLOCK_RE,
  MID_TEXT_TOOL_MARKUP_RE,
  PAIRED_REASONING_RE,
  UNTERMINATED_REASONING_RE,
} from './patterns';

const words = ['a', ' ', '\n', '<', '>', '/', '{', ' [', '<b>'];

/** Texts of up to nine pieces, the same at every run. */
function* textsOf(pieces: readonly string[], count: number) {
  let seed = 7;
  const below = (limit: number) => {
    seed = (seed * 48_271) % 2_147_483_647;
    return seed % limit;
  };
  for (let index = 0; index < count; index += 1) {
    yield Array.from({ length: 1 + below(9) }, () => pieces[below(pieces.length)]).join('');
  }
}

const reasoning =
  '<think>,<THINK a="1">,<think ,<think/>,<think />,</think>,</Think >,<thought>,</thought>,<thoughts>,</thinking>';

test.each([
  [
    'control blocks',
    removeControlBlocks,
    CONTROL_BLOCK_RE,
    '<budget:a>,<Budget:a-1 b>,<budget:a/>,<budget:a />,<budget:,<budget:a ,</budget:b>,</budget:b >,</budget:b/>,<system-reminder>,<system_reminder a>,</system-reminder>,</system_reminder >',
  ],
  ['paired reasoning', removePairedReasoning, PAIRED_REASONING_RE, reasoning],
  ['open reasoning', removeUnterminatedReasoning, UNTERMINATED_REASONING_RE, reasoning],
  [
    'raw tool calls',
    removeToolMarkup,
    MID_TEXT_TOOL_MARKUP_RE,
    '<tool_call>,<TOOL_CALL a>,</tool_call>,<tool_use>,</tool_use >,<function_calls>,</function_calls>,<invoke>,<invoke a="1">,</invoke>,<function=a.b>,<function=>,</function>,<|tool_call|>,[TOOL_CALLS],<shell>,<shell ,<shell a/>,<shell/>,</shell>,</SHELL >,<shells>,<task_list>,<task_list b>,</task_list>,</task_read>,<task_>',
  ],
])('%s end where their pattern says', (_name, remove, pattern, pieces) => {
  const wrong: unknown[] = [];
  let removals = 0;
  for (const text of textsOf([...pieces.split(','), ...words], 20_000)) {
    const expected = text.replaceAll(pattern, '');
    if (expected !== text) removals += 1;
    if (remove(text) !== expected) wrong.push({ text, expected, removed: remove(text) });
  }
  expect(wrong.slice(0, 3)).toEqual([]);
  expect(removals).toBeGreaterThan(2000);
});
