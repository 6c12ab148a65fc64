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

/** What a person can answer the main assistant with, by what it said last. */
export function welcomeChoice(
  isWelcoming: boolean,
  rows: readonly TranscriptRowModel[],
): WelcomeChoice | null {
  const last = rows.at(-1);
  if (!last || last.live || last.author !== 'BOT') return null;
  if (isWelcoming) {
    const hasSeenGuide = rows.some((row) => row.author === 'BOT' && isGuide(row));
    return { kind: 'replies', replies: hasSeenGuide ? ['TASK', 'CREW'] : ['TASK', 'CREW', 'TOUR'] };
  }
  return isTaskQuestion(last) ? { kind: 'starting-points' } : null;
}
