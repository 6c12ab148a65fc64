import { isWelcomeText } from '@tovrane/shared/welcome';
import { oncePerObject } from '../../messages/oncePerObject';
import { spokenTexts } from '../../messages/partText';
import type { TranscriptRowModel } from '../../messages/transcriptRow';

export type WelcomeReply = 'TASK' | 'CREW' | 'TOUR';

export type WelcomeChoice =
  | { kind: 'replies'; replies: readonly WelcomeReply[] }
  | { kind: 'starting-points' };

const rowText = ({ parts }: TranscriptRowModel) => spokenTexts(parts).join('');
const isGuide = oncePerObject((row: TranscriptRowModel) => isWelcomeText('guide', rowText(row)));
const isTaskQuestion = oncePerObject((row: TranscriptRowModel) =>
  isWelcomeText('taskQuestion', rowText(row)),
);

// The same object each time, so that a view can tell that nothing has changed.
const REPLIES: WelcomeChoice = { kind: 'replies', replies: ['TASK', 'CREW', 'TOUR'] };
const REPLIES_AFTER_GUIDE: WelcomeChoice = { kind: 'replies', replies: ['TASK', 'CREW'] };
const STARTING_POINTS: WelcomeChoice = { kind: 'starting-points' };

/** What a person can answer the main assistant with, by what it said last. */
export function welcomeChoice(
  isWelcoming: boolean,
  rows: readonly TranscriptRowModel[],
): WelcomeChoice | null {
  const last = rows.at(-1);
  if (!last || last.live || last.author !== 'BOT') return null;
  if (isWelcoming) {
    const hasSeenGuide = rows.some((row) => row.author === 'BOT' && isGuide(row));
    return hasSeenGuide ? REPLIES_AFTER_GUIDE : REPLIES;
  }
  return isTaskQuestion(last) ? STARTING_POINTS : null;
}
