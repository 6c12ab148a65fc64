// What the sample crew works on, and what came of it.
import type { Routine } from '@tovrane/shared/models';
import { type Goal, type Project, rankBetween, type Task } from '@tovrane/shared/work';
import { newId } from '../state/newId';
import type { State } from '../state/state';
import { storeFile } from '../state/storeFile';
import { newSeries } from '../work/newSeries';
import { newTask } from '../work/newTask';
import { recordEvent } from '../work/taskHistory';
import { daysAgo, dayOf } from './dates';
import { FILES } from './files';

/**
 * These ids tie the lists below together: a task, goal or routine points to its project or goal
 * through the same constant.
 */
const RELEASE = 'project-release';
const CALLS = 'project-calls';
const OFFICE = 'project-office';
const SHIP = 'goal-ship';
const RECOGNISE = 'goal-recognise';
const BOOKS = 'goal-books';
const TIMEZONE = 'Europe/Berlin';

/**
 * The position here becomes the sortOrder. A project is ACTIVE unless it says otherwise, as the
 * archived website does.
 */
const PROJECTS: (Partial<Project> & Pick<Project, 'id' | 'name' | 'color'>)[] = [
  {
    id: RELEASE,
    name: 'Spring release',
    color: '#4c6ef5',
    description: 'Fieldnote 3: offline maps and notes in one tap.',
  },
  { id: CALLS, name: 'Bird calls', color: '#1098ad' },
  { id: OFFICE, name: 'Office', color: '#d6336c' },
  { id: 'project-website', name: 'Old website', color: '#8d6e4e', status: 'ARCHIVED' },
];

/**
 * A negative count lies ahead, so dayOf(-16) is a day 16 days from now. These dates, like those in
 * TASKS and ROUTINES, are worked out once when the module loads, not each time addSampleWork runs;
 * in a process that runs for days they stay where they were.
 */
const GOALS: (Partial<Goal> & Pick<Goal, 'id' | 'title'>)[] = [
  {
    id: SHIP,
    title: 'Fieldnote 3 is in both stores',
    outcome: 'Everyone can update, and nobody loses a note on the way.',
    projectId: RELEASE,
    targetOn: dayOf(-16),
  },
  {
    id: RECOGNISE,
    title: 'Recognise 120 calls without a connection',
    outcome: 'Right nine times out of ten, in under 40 MB.',
    projectId: CALLS,
    targetOn: dayOf(-80),
  },
  { id: BOOKS, title: 'Books closed by the fifth of each month', projectId: OFFICE },
  {
    id: 'goal-cranes',
    title: 'See the cranes in October',
    status: 'ACHIEVED',
    closedAt: daysAgo(6),
  },
];

type TaskLine = Partial<Task> & Pick<Task, 'title' | 'status'>;

/** In the order of their ranks. */
const TASKS: TaskLine[] = [
  {
    id: 'task-screen',
    title: 'Build the new note screen',
    status: 'TODO',
    brief:
      'Juno’s second draft: one big button, everything else waits until the person is home.\n\nLayout first, map last.',
    assigneeBotId: 'bot-otto',
    projectId: RELEASE,
    goalId: SHIP,
    dueOn: dayOf(-4),
  },
  {
    id: 'task-pictures',
    title: 'Take the store pictures',
    status: 'TODO',
    projectId: RELEASE,
    goalId: SHIP,
    dueOn: dayOf(1),
  },
  {
    title: 'Ask the bird observatory for recordings',
    status: 'TODO',
    projectId: CALLS,
    goalId: RECOGNISE,
  },
  { title: 'Renew Sam’s passport', status: 'TODO', dueOn: dayOf(-30) },
  {
    id: 'task-model',
    title: 'Compare three models that fit on a phone',
    status: 'IN_PROGRESS',
    assigneeBotId: 'bot-mira',
    projectId: CALLS,
    goalId: RECOGNISE,
    startedAt: daysAgo(1),
  },
  {
    title: 'Answer everyone who lost a note',
    status: 'IN_PROGRESS',
    assigneeBotId: 'bot-pax',
    projectId: RELEASE,
    startedAt: daysAgo(0),
  },
  {
    id: 'task-hosting',
    title: 'Get the double payment back',
    status: 'BLOCKED',
    blockedReason: 'Kestrel Hosting answers on weekdays only.',
    assigneeBotId: 'bot-ada',
    projectId: OFFICE,
    startedAt: daysAgo(2),
  },
  {
    id: 'task-map',
    title: 'Offline map',
    status: 'IN_REVIEW',
    brief: 'The map has to work for a whole day without a signal.',
    assigneeBotId: 'bot-otto',
    projectId: RELEASE,
    goalId: SHIP,
    startedAt: daysAgo(9),
  },
  {
    id: 'task-notes',
    title: 'Write the release notes',
    status: 'IN_REVIEW',
    assigneeBotId: 'bot-iris',
    projectId: RELEASE,
    goalId: SHIP,
    startedAt: daysAgo(1),
  },
  {
    id: 'task-sync',
    title: 'Keep notes when the app closes while it syncs',
    status: 'DONE',
    assigneeBotId: 'bot-otto',
    projectId: RELEASE,
    goalId: SHIP,
    startedAt: daysAgo(1),
    completedAt: daysAgo(0),
  },
  {
    title: 'Book the crane hide',
    status: 'DONE',
    assigneeBotId: 'bot-wren',
    goalId: 'goal-cranes',
    completedAt: daysAgo(6),
  },
  { title: 'Move the old website', status: 'CANCELLED', projectId: OFFICE },
];

/**
 * These carry no parentId of their own; addSampleWork puts them under 'task-map'. Two are done and
 * one is open, so the parent shows partial progress.
 */
const SUBTASKS: TaskLine[] = [
  { title: 'Store the tiles of a walk beforehand', status: 'DONE', assigneeBotId: 'bot-otto' },
  { title: 'Say how much space a map takes', status: 'DONE', assigneeBotId: 'bot-otto' },
  { title: 'Try it in the forest', status: 'TODO' },
];

/**
 * The cron fields are minute, hour, day of the month, month and weekday, read in TIMEZONE: '0 8 *
 * * 1-5' is 8:00 from Monday to Friday, '0 9 1 * *' is 9:00 on the first of each month, and '30 10
 * * * 6' is 10:30 on Saturdays.
 */
const ROUTINES: (Partial<Routine> & Pick<Routine, 'id' | 'botId' | 'name' | 'cron' | 'prompt'>)[] =
  [
    {
      id: 'routine-inbox',
      botId: 'bot-pax',
      name: 'Morning inbox',
      cron: '0 8 * * 1-5',
      prompt: 'Answer what you can, and tell me in three lines what is left.',
      lastRunAt: daysAgo(0),
      lastStatus: 'SUCCEEDED',
    },
    {
      id: 'routine-rivals',
      botId: 'bot-mira',
      name: 'New bird apps',
      cron: '0 9 1 * *',
      prompt: 'Look for new apps that recognise birds, and say what they do better than us.',
      goalId: RECOGNISE,
      origin: 'BOT',
      lastRunAt: daysAgo(12),
      lastStatus: 'FAILED',
    },
    {
      id: 'routine-meals',
      botId: 'bot-basil',
      name: 'Plan the week’s meals',
      cron: '30 10 * * 6',
      prompt: 'Plan seven dinners and write the shopping list.',
      enabled: false,
    },
  ];

/**
 * The order matters in one place above all: tasks go in before the files, because each deliverable
 * looks up its task to learn its goal and project.
 */
export function addSampleWork(state: State) {
  const userId = state.person.id;
  // Spread before the entry's own fields wherever it is used, so an entry could still bring dates
  // of its own.
  const stamps = { createdAt: daysAgo(30), updatedAt: daysAgo(1) };

  state.projects.add(
    ...PROJECTS.map((project, sortOrder) => ({
      userId,
      description: null,
      status: 'ACTIVE' as const,
      sortOrder,
      ...stamps,
      ...project,
    })),
  );
  // The defaults describe an open goal without project or date; 'goal-cranes' overrides both
  // status and closedAt, which belong together.
  state.goals.add(
    ...GOALS.map((goal) => ({
      userId,
      projectId: null,
      outcome: null,
      targetOn: null,
      status: 'ACTIVE' as const,
      closedAt: null,
      ...stamps,
      ...goal,
    })),
  );

  // Holds the rank given last and lives outside addTask, so the count runs on through TASKS,
  // SUBTASKS and the bookkeeping tasks. Starting again from null for each list would give tasks of
  // different lists the same ranks.
  let rank: string | null = null;
  const addTask = (fields: TaskLine) => {
    // The null on the right leaves the end open: each new task ranks after the one before it, and
    // the very first, with null on both sides, is free to take any place.
    rank = rankBetween(rank, null);
    const task = newTask(state, { rank, ...stamps, ...fields });
    state.tasks.add(task);
    return task;
  };
  for (const task of TASKS) addTask(task);
  // Added after TASKS, so the parent is already in the state.
  for (const task of SUBTASKS) addTask({ ...task, parentId: 'task-map' });
  addBookkeeping(state, addTask);
  addHistory(state);

  // What remains in `file` is id, filename and mimeType, the part that storeFile takes; the other
  // fields describe the deliverable. The release notes, for instance, belong to 'task-notes' and
  // so get the goal SHIP and the project RELEASE, while march.csv gets OFFICE and no goal, since
  // 'task-hosting' has none.
  for (const { taskId, title, summary, botId, contents, ...file } of FILES) {
    // Encoded as UTF-8, so the stored size is in bytes and can exceed the string's length: the ’
    // in “doesn’t” takes three.
    const { id } = storeFile(state, file, new TextEncoder().encode(contents));
    state.deliverables.add({
      id: newId('deliverable'),
      userId,
      kind: 'FILE',
      title,
      summary,
      botId,
      attachmentId: id,
      messageId: null,
      url: null,
      sourcePath: `/workspace/${file.filename}`,
      taskId,
      goalId: state.tasks.find(taskId)?.goalId ?? null,
      projectId: state.tasks.find(taskId)?.projectId ?? null,
      reviewState: 'READY',
      supersededById: null,
      createdAt: daysAgo(1),
    });
  }

  // An entry overrides these defaults, which is how the meal plan ends up disabled and the search
  // for rivals counts as started by a bot.
  state.routines.add(
    ...ROUTINES.map((routine) => ({
      timezone: TIMEZONE,
      endsOn: null,
      skillId: null,
      skillParams: null,
      enabled: true,
      lastRunAt: null,
      lastStatus: null,
      origin: 'OPERATOR' as const,
      goalId: null,
      ...routine,
    })),
  );
}

/** A task that repeats, with its last occurrences: one was missed. */
function addBookkeeping(state: State, addTask: (task: TaskLine) => Task) {
  // Shared by the series and its occurrences, so that each task matches the series it came from.
  const fields = {
    title: 'Match payments with invoices',
    assigneeBotId: 'bot-ada',
    projectId: OFFICE,
    goalId: BOOKS,
  };
  const series = newSeries(state, { ...fields, cron: '0 9 * * 1', timezone: TIMEZONE });
  state.series.add(series);
  for (const [week, status] of (['TODO', 'DONE', 'TODO', 'DONE'] as const).entries()) {
    const occursAt = daysAgo(week * 7 + 1);
    addTask({
      ...fields,
      status,
      seriesId: series.id,
      occursAt,
      occursOn: dayOf(week * 7 + 1),
      completedAt: status === 'DONE' ? occursAt : null,
    });
  }
}

/**
 * Tells the story of 'task-map' from oldest to newest, 12 days ago to yesterday. It has to agree
 * with the entry in TASKS: STARTED lies 9 days back like its startedAt, and the last change ends
 * in IN_REVIEW, its status.
 */
function addHistory(state: State) {
  // Spread into the two events that Otto caused; the other three name no actor.
  const otto = { actor: 'BOT', actorBotId: 'bot-otto', actorLabel: 'Otto' } as const;
  recordEvent(state, 'task-map', { type: 'CREATED', payload: {} }, { createdAt: daysAgo(12) });
  recordEvent(
    state,
    'task-map',
    { type: 'ASSIGNED', payload: { botId: 'bot-otto', botName: 'Otto' } },
    { createdAt: daysAgo(12) },
  );
  recordEvent(state, 'task-map', { type: 'STARTED', payload: {} }, { createdAt: daysAgo(9) });
  recordEvent(
    state,
    'task-map',
    { type: 'NOTE', payload: { text: 'A day’s walk takes 38 MB. Is that all right?' } },
    { ...otto, createdAt: daysAgo(4) },
  );
  recordEvent(
    state,
    'task-map',
    { type: 'STATUS_CHANGED', payload: { from: 'IN_PROGRESS', to: 'IN_REVIEW' } },
    { ...otto, createdAt: daysAgo(1) },
  );
}
