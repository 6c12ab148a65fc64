import { expect, test } from 'vitest';
import type { BotRecording } from '../../live/recordings';
import { translate } from '../../text/translation';
import { recordingCardState } from './recordingCardState';

const common = { recordingId: 'r', counts: { x11: 12, cdp: 3 }, error: null };
const running = { ...common, kind: 'recording', lastType: 'type' } as const;
const ready = { ...common, kind: 'ready', skillId: null, skillName: null, warning: null } as const;
const LIMIT =
  'Stopped at the 20-minute limit. The trace covers only what was captured up to that point.';

/** What the bar shows from left to right. */
function read(recording: BotRecording | undefined, isLive: boolean) {
  const { label, counter, message, actions } = recordingCardState(recording, isLive, translate);
  const buttons = actions.map((action) => `[${action.label}${action.disabled ? ' –' : ''}]`);
  return [label, counter, message, ...buttons].filter(Boolean).join(' | ');
}

test.each<[string, BotRecording | undefined, boolean, string]>([
  ['nothing on a computer that sleeps', undefined, false, ''],
  ['nothing', undefined, true, '[Teach a task]'],
  ['a start', { kind: 'starting' }, true, 'Starting recording…'],
  ['a recording', running, true, 'Recording | 15 events · typing | [Stop] | [Cancel]'],
  [
    'one event of a kind without a name',
    { ...running, counts: { x11: 1, cdp: 0 }, lastType: 'navigate' },
    true,
    'Recording | 1 event | [Stop] | [Cancel]',
  ],
  [
    'a stop that is under way',
    { ...running, kind: 'stopping' },
    true,
    'Stopping | 15 events · typing | [Stop –]',
  ],
  ['a compilation', { ...common, kind: 'compiling' }, true, 'Compiling skill… | [Cancel]'],
  [
    'a compilation that could not be discarded',
    { ...common, kind: 'compiling', error: 'No.' },
    true,
    'No.',
  ],
  ['an end without a skill', ready, true, 'Recording finished. | [Teach a task] | [Discard]'],
  [
    'a skill that was cut short',
    { ...ready, skillId: 's', skillName: 'weekly_report', warning: 'TIME_LIMIT' },
    false,
    `${LIMIT} Draft skill “weekly_report” is ready. | [Review draft] | [Discard draft]`,
  ],
  [
    'a failure',
    { kind: 'failed', recordingId: 'r', message: 'No disk.' },
    false,
    'No disk. | [Discard]',
  ],
])('the bar tells of %s', (_, recording, isLive, expected) => {
  expect(read(recording, isLive)).toBe(expected);
});
