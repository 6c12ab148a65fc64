import type { Routine } from '@tovrane/shared/models';
import type { CreateRoutineBody, UpdateRoutineBody } from '@tovrane/shared/rest';
import type { Goal } from '@tovrane/shared/work';
import type { Schedule } from '../schedule/scheduleParts';
import { scheduleProblem } from '../schedule/scheduleProblem';
import { changedFields, hasFields } from '../store/formFields';
import type { Translate } from '../text/createTranslation';

/** A routine as it is being typed. */
export interface RoutineDraft extends Schedule {
  name: string;
  /** Empty for a routine that runs a skill. */
  prompt: string;
  goalId: string | null;
}

export const emptyRoutineForm = (timezone: string): RoutineDraft => ({
  name: '',
  cron: '',
  timezone,
  endsOn: null,
  prompt: '',
  goalId: null,
});

export const routineFormFromRoutine = (routine: Routine): RoutineDraft => ({
  name: routine.name,
  cron: routine.cron,
  timezone: routine.timezone,
  endsOn: routine.endsOn,
  prompt: routine.prompt ?? '',
  goalId: routine.goalId,
});

/** The active goals, and the routine's own, which it keeps once that is achieved. */
export const goalOptions = (
  goals: readonly Pick<Goal, 'id' | 'title' | 'status'>[],
  routine: Pick<Routine, 'goalId'> | null,
) =>
  goals
    .filter(({ id, status }) => status === 'ACTIVE' || id === routine?.goalId)
    .map(({ id, title }) => ({ id, label: title }));

/** The first thing that keeps a routine from being saved, in words. `saved` is what is changed. */
export function validateRoutineDraft(
  draft: RoutineDraft,
  saved: Pick<Routine, 'skillId' | 'endsOn'> | null,
  t: Translate,
  now = new Date(),
): string | null {
  const routine = trimmed(draft);
  if (!routine.name) return t('routines.routinesState.giveTheRoutineAName');
  const problem = scheduleProblem(routine, saved, t, now);
  if (problem !== null) return problem;
  if (!saved?.skillId && !routine.prompt) return t('routines.routinesState.sayWhatTheBotShould');
  return null;
}

export function routinePayload(draft: RoutineDraft, botId: string): CreateRoutineBody {
  const { goalId, ...routine } = trimmed(draft);
  return { botId, ...routine, ...(goalId !== null && { goalId }) };
}

/** What was changed since the routine was opened; null when nothing was. */
export function routinePatch(draft: RoutineDraft, routine: Routine): UpdateRoutineBody | null {
  const { prompt, ...patch } = changedFields(trimmed(draft), routineFormFromRoutine(routine));
  if (prompt !== undefined && !routine.skillId) return { ...patch, prompt };
  return hasFields(patch) ? patch : null;
}

const trimmed = (draft: RoutineDraft): RoutineDraft => ({
  ...draft,
  name: draft.name.trim(),
  cron: draft.cron.trim(),
  timezone: draft.timezone.trim(),
  prompt: draft.prompt.trim(),
});
