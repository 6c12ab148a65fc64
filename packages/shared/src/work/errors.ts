import { z } from '../zod';

/** Why a rule of the work refuses a call, as the `code` of its error body. */
export const WorkErrorCodeSchema = z.enum([
  'PROJECT_NOT_EMPTY',
  'TASK_UNASSIGNED',
  'TASK_NOT_STARTABLE',
  'START_KEY_REUSED',
]);
export type WorkErrorCode = z.infer<typeof WorkErrorCodeSchema>;
