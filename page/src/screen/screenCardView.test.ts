/*
 * Runs pairs of a computer's state and a wake attempt through screenCardView, then checks the
 * placeholder's text and the button's label for the view that comes out. The expected strings are
 * the English wording, so a reworded message fails here just as changed logic does.
 */
import type { SandboxState } from '@tovrane/shared/enums';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { expect, test } from 'vitest';
import type { ComputerWake } from '../live/crewState';
import { translate } from '../text/translation';
import {
  placeholderText,
  type PlaceholderView,
  screenCardView,
  screenPlaceholderAction,
} from './screenCardView';

const WAKING: ComputerWake = { kind: 'waking' };
const FULL: ComputerWake = { kind: 'capacity', message: 'All computers are in use.' };
const FAILED: ComputerWake = { kind: 'failed', message: 'No answer.' };
const TROUBLE =
  'Something went wrong with this computer. If it keeps happening, contact your team.';

// A wake under way covers ERROR, but STARTING wins over a failed wake, because screenCardView
// returns that view before it looks at the wake.
test.each<[SandboxState | null, ComputerWake | undefined, string, string | null]>([
  [null, undefined, 'This computer is asleep.', 'Open computer'],
  ['STOPPED', WAKING, 'Waking the computer…', null],
  ['STOPPED', FULL, 'All computers are in use.', 'Try again'],
  ['STOPPED', FAILED, 'No answer.', 'Try again'],
  ['STARTING', FAILED, 'Waking the computer…', null],
  ['ERROR', undefined, TROUBLE, 'Try again'],
  ['ERROR', WAKING, 'Waking the computer…', null],
])('a computer that is %s, with %j, says “%s”', (state, wake, text, label) => {
  // A null state makes the whole computer null. 'Disk full.' appears in no expected text: it
  // travels as the view's reason, while placeholderText reads only the detail.
  const computer = state && { state, widthPx: 1280, heightPx: 800, lastError: 'Disk full.' };
  const view = screenCardView(computer as BotWithSandbox['sandbox'], wake) as PlaceholderView;
  expect(placeholderText(view, translate)).toBe(text);
  expect(screenPlaceholderAction(view, translate)).toBe(label);
});
