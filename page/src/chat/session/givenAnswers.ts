// What the person has answered while a run still waits for their other answers.
import { ToolApprovalAnswerSchema, type ToolApprovalAnswer } from '@tovrane/shared/tool-policy';
import { z } from '@tovrane/shared/zod';
import { readRecord, writeRecord, type WindowStorage } from '../windowRecord';

/** By question. */
type Answers = ReadonlyMap<string, ToolApprovalAnswer>;

export interface GivenAnswers {
  of(runId: string): Answers;
  keep(runId: string, answers: Answers): void;
}

const STORAGE_KEY = 'tovrane.given-answers';

const StoredAnswersSchema = z.object({
  runId: z.string(),
  answers: z.record(z.string(), ToolApprovalAnswerSchema),
});

export function createGivenAnswers(storage: WindowStorage | null, threadId: string): GivenAnswers {
  return {
    of(runId) {
      const stored = StoredAnswersSchema.safeParse(readRecord(storage, STORAGE_KEY)[threadId]).data;
      return new Map(stored?.runId === runId ? Object.entries(stored.answers) : []);
    },
    keep(runId, answers) {
      const { [threadId]: _, ...others } = readRecord(storage, STORAGE_KEY);
      const kept = answers.size > 0 && {
        [threadId]: { runId, answers: Object.fromEntries(answers) },
      };
      writeRecord(storage, STORAGE_KEY, { ...others, ...kept });
    },
  };
}
