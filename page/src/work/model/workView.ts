/** The views of the work, in the order of their tabs. */
export const WORK_VIEWS = ['tasks', 'goals', 'deliverables'] as const;
export type WorkView = (typeof WORK_VIEWS)[number];
