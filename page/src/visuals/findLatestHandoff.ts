import type { VisualHandoffBlock } from '@tovrane/shared/visuals';
import { oncePerObject } from '../messages/oncePerObject';
import type { TranscriptRowModel } from '../messages/transcriptRow';
import { visualOfCall } from './visualOfCall';

interface LatestHandoff {
  messageId: string;
  block: VisualHandoffBlock;
}

/** The last thing that a bot handed back to the person, even if it is still at it. */
export function findLatestHandoff(rows: readonly TranscriptRowModel[]): LatestHandoff | null {
  for (let index = rows.length - 1; index >= 0; index--) {
    const handoff = lastHandoffOf(rows[index]!);
    if (handoff) return handoff;
  }
  return null;
}

/** The same object as long as its message doesn't change. */
const lastHandoffOf = oncePerObject(({ id, parts }: TranscriptRowModel): LatestHandoff | null => {
  const block = parts
    .flatMap((part) => (part.type === 'tool-activity' ? part.calls : []))
    .filter(({ toolName }) => toolName === 'present_visual')
    .flatMap((call) => visualOfCall(call)?.blocks ?? [])
    .findLast((candidate) => candidate.kind === 'handoff');
  return block ? { messageId: id, block } : null;
});
