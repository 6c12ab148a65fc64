/** What a chosen search hit hands on. */
export type SearchChoice =
  | { kind: 'message'; id: string; botId: string }
  | { kind: 'task'; id: string }
  | { kind: 'goal'; id: string }
  | { kind: 'project'; id: string }
  | {
      kind: 'deliverable';
      id: string;
      botId: string | null;
      taskId: string | null;
      goalId: string | null;
    };
