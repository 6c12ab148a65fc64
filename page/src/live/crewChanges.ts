// Steps from one crew state to the next. What stays equal stays the same object, so
// that whoever compares by identity, as a view does, is not drawn again for nothing.
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { dequal } from 'dequal';
import type { CrewState, WorkRevisions } from './crewState';

type ByBotField = {
  [Field in keyof CrewState]: CrewState[Field] extends ReadonlyMap<string, unknown> ? Field : never;
}[keyof CrewState];

type ByBotValue<Field extends ByBotField> =
  CrewState[Field] extends ReadonlyMap<string, infer Value> ? Value : never;

export function patched<Value extends object>(value: Value, changes: Partial<Value>): Value {
  const keys = Object.keys(changes) as (keyof Value)[];
  return keys.every((key) => value[key] === changes[key]) ? value : { ...value, ...changes };
}

/** Undefined removes what is kept for the bot. */
export function setForBot<Field extends ByBotField>(
  state: CrewState,
  field: Field,
  botId: string,
  value: ByBotValue<Field> | undefined,
): CrewState {
  if (dequal(state[field].get(botId), value)) return state;
  const next = new Map<string, unknown>(state[field]);
  if (value === undefined) next.delete(botId);
  else next.set(botId, value);
  return { ...state, [field]: next };
}

export function changeBot(
  bots: readonly BotWithSandbox[],
  botId: string,
  change: (bot: BotWithSandbox) => BotWithSandbox,
): readonly BotWithSandbox[] {
  const index = bots.findIndex(({ id }) => id === botId);
  const bot = bots[index];
  if (!bot) return bots;
  const next = change(bot);
  return dequal(bot, next) ? bots : bots.with(index, next);
}

/** A bot without a computer gets none here: its record comes with the next list. */
export const changeComputer = (
  bots: readonly BotWithSandbox[],
  botId: string,
  changes: Partial<NonNullable<BotWithSandbox['sandbox']>>,
) =>
  changeBot(bots, botId, (bot) =>
    bot.sandbox ? { ...bot, sandbox: { ...bot.sandbox, ...changes } } : bot,
  );

/** A bot's first computer has no record yet when it has started: until then it would look asleep. */
export const endWake = (state: CrewState, botId: string): CrewState =>
  state.bots.some(({ id, sandbox }) => id === botId && sandbox)
    ? setForBot(state, 'wakeByBot', botId, undefined)
    : state;

type Preview = NonNullable<BotWithSandbox['thread']>['preview'];

/** The newest thing that was said in a bot's conversation. */
export const changePreview = (
  bots: readonly BotWithSandbox[],
  botId: string,
  change: (newest: Preview) => Preview,
) =>
  changeBot(bots, botId, (bot) =>
    bot.thread ? { ...bot, thread: { ...bot.thread, preview: change(bot.thread.preview) } } : bot,
  );

/** A list as it was just loaded, with the records known so far wherever they are still true. */
export function reloaded<Item extends { id: string }>(
  known: readonly Item[],
  loaded: readonly Item[],
): readonly Item[] {
  const byId = new Map(known.map((item) => [item.id, item]));
  const items = loaded.map((item) => {
    const old = byId.get(item.id);
    return old && dequal(old, item) ? old : item;
  });
  const isSame = items.length === known.length && items.every((item, at) => item === known[at]);
  return isSame ? known : items;
}

/** Fewer changes are read one by one, more of them with the whole list. */
const NEWS_KEPT = 20;

/** `taskId` says that only this task has changed. */
export function callForReload(
  state: CrewState,
  lists: readonly (keyof WorkRevisions)[],
  taskId: string | null = null,
): CrewState {
  const work = { ...state.work };
  for (const list of lists) work[list] += 1;
  if (work.tasks === state.work.tasks) return { ...state, work };
  return { ...state, work, taskNews: [...state.taskNews, taskId].slice(-NEWS_KEPT) };
}

/** The tasks that have changed since a revision, or null when it could be any. */
export function tasksChangedSince(
  { work, taskNews }: Pick<CrewState, 'work' | 'taskNews'>,
  revision: number,
): string[] | null {
  const missed = work.tasks - revision;
  if (missed > taskNews.length) return null;
  const changed = new Set(taskNews.slice(taskNews.length - missed));
  return changed.has(null) ? null : ([...changed] as string[]);
}
