// What the person has answered, until the run that waits for it has got it.
import { ToolApprovalAnswerSchema, type ToolApprovalAnswer } from '@tovrane/shared/tool-policy';
import { z } from '@tovrane/shared/zod';
import { readRecord, writeRecord, type WindowStorage } from '../../store/windowRecord';

/** By question. */
type Answers = ReadonlyMap<string, ToolApprovalAnswer>;

export interface GivenAnswers {
  of(runId: string): Answers;
  keep(runId: string, answers: Answers): void;
  forget(runId: string): void;
}

const STORAGE_KEY = 'tovrane.given-answers';

const StoredAnswersSchema = z.object({
  runId: z.string(),
  answers: z.record(z.string(), ToolApprovalAnswerSchema),
});

export function createGivenAnswers(storage: WindowStorage | null, threadId: string): GivenAnswers {
  const read = () => {
    const { [threadId]: own, ...others } = readRecord(storage, STORAGE_KEY);
    return { stored: StoredAnswersSchema.safeParse(own).data, others };
  };
  return {
    of(runId) {
      const { stored } = read();
      return new Map(stored?.runId === runId ? Object.entries(stored.answers) : []);
    },
    keep(runId, answers) {
      const own = { runId, answers: Object.fromEntries(answers) };
      writeRecord(storage, STORAGE_KEY, { ...read().others, [threadId]: own });
    },
    forget(runId) {
      const { stored, others } = read();
      if (stored?.runId === runId) writeRecord(storage, STORAGE_KEY, others);
    },
  };
}
