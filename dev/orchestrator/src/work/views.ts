// The records of the work as calls answer them: with their counts and what belongs to them.
import {
  compareRanks,
  type Deliverable,
  type DeliverableView,
  type DoneCount,
  type Goal,
  type GoalWithProgress,
  type Project,
  type ProjectWithCounts,
  type SeriesSummary,
  type Task,
  type TaskCard,
  type TaskStatus,
} from '@tovrane/shared/work';
import type { State } from '../state/state';

/**
 * Defined by exclusion, so any status but these two counts as open, a blocked one included.
 */
export const isOpen = ({ status }: { status: TaskStatus }) =>
  status !== 'DONE' && status !== 'CANCELLED';

/** Cancelled tasks count neither way. */
function doneCount(tasks: readonly Task[]): DoneCount {
  // One task done, one to do and one cancelled give 1 of 2.
  const counted = tasks.filter(({ status }) => status !== 'CANCELLED');
  return { done: counted.filter(({ status }) => status === 'DONE').length, total: counted.length };
}

export function taskCards(state: State, tasks: readonly Task[]): TaskCard[] {
  // Equal ranks fall back to age, the older task first, so the order doesn't depend on the one
  // passed in.
  return tasks
    .toSorted((a, b) => compareRanks(a.rank, b.rank) || Number(a.createdAt) - Number(b.createdAt))
    .map((task) => taskCard(state, task));
}

export function taskCard(state: State, task: Task): TaskCard {
  // Both counts scan the whole state for each card, so the cost of a list grows with cards times
  // tasks.
  return {
    ...task,
    subtasks: doneCount(state.tasks.all.filter(({ parentId }) => parentId === task.id)),
    deliverableCount: state.deliverables.all.filter(({ taskId }) => taskId === task.id).length,
    series: task.seriesId ? seriesSummary(state, task) : null,
  };
}

function seriesSummary(state: State, task: Task): SeriesSummary {
  const newestFirst = occurrencesOf(state, task.seriesId);
  // `indexOf` compares by identity, so `task` must be the very object that the state holds. For a
  // copy it gives -1, the slice starts at 0, and every occurrence would count as older. For the
  // third newest of ten, the slice starts at 3 and leaves seven.
  const older = newestFirst.slice(newestFirst.indexOf(task) + 1);
  return {
    recent: doneCount(newestFirst.slice(0, 5)),
    olderOpenCount: older.filter(isOpen).length,
    newest: newestFirst[0] === task,
  };
}

/**
 * Newest first, which `seriesSummary` relies on for its slices. A null `occursAt` becomes 0 and
 * sorts behind later dates.
 */
export function occurrencesOf(state: State, seriesId: string | null): Task[] {
  return state.tasks.all
    .filter((task) => task.seriesId === seriesId)
    .toSorted((a, b) => Number(b.occursAt) - Number(a.occursAt));
}

export function projectWithCounts(state: State, project: Project): ProjectWithCounts {
  // Fits tasks and goals alike, since it reads nothing but `projectId`.
  const belongs = ({ projectId }: { projectId: string | null }) => projectId === project.id;
  return {
    ...project,
    openTaskCount: state.tasks.all.filter(
      (task) => belongs(task) && task.parentId === null && isOpen(task),
    ).length,
    goalCount: state.goals.all.filter(belongs).length,
  };
}

export function goalWithProgress(state: State, goal: Goal): GoalWithProgress {
  // Shared by tasks, series and routines. The rate of a series covers all its occurrences,
  // whatever goal these carry themselves.
  const belongs = ({ goalId }: { goalId: string | null }) => goalId === goal.id;
  return {
    ...goal,
    progress: doneCount(state.tasks.all.filter(belongs)),
    series: state.series.all.filter(belongs).map(({ id, title, enabled }) => ({
      seriesId: id,
      title,
      enabled,
      rate: doneCount(occurrencesOf(state, id)),
    })),
    routineCount: state.routines.all.filter(belongs).length,
  };
}

export function deliverableView(state: State, deliverable: Deliverable): DeliverableView {
  // What is no longer found becomes null in the view instead of failing the call.
  const task = state.tasks.find(deliverable.taskId);
  const goal = state.goals.find(deliverable.goalId);
  return {
    ...deliverable,
    attachment: state.files.find(deliverable.attachmentId) ?? null,
    task: task ? { id: task.id, title: task.title } : null,
    goal: goal ? { id: goal.id, title: goal.title } : null,
    publisherName: state.bots.find(deliverable.botId)?.name ?? null,
  };
}

export const newestFirst = <Entry extends { createdAt: Date }>(entries: readonly Entry[]) =>
  entries.toSorted((a, b) => Number(b.createdAt) - Number(a.createdAt));
