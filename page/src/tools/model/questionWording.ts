// How the questions for a yes are put, each from what the call is given.
import { isSandboxPath } from '../../messages/sandboxPaths';
import type { MessageKey } from '../../text/messages';
import { translate } from '../../text/translation';

export interface QuestionWording {
  ask: MessageKey | Ask;
  /** What exactly would be said, opened, changed. */
  detail?: (read: Read) => string | undefined;
  /** What a program would run or read. */
  code?: (read: Read) => string | undefined;
  /** Stands above the code. */
  caption?: MessageKey;
  /** Left out, it counts as emptied. */
  needs?: string;
}

/** Gives an argument's text, or that of the first of several names that has one. */
export type Read = (...names: string[]) => string | undefined;
type Ask = (read: Read) => string;

export const text =
  (...names: string[]) =>
  (read: Read) =>
    read(...names);

/** In the bot's home people know it by its name. */
export const fileName = (read: Read) => {
  const path = read('path');
  return path && isSandboxPath(path) ? lastPathSegment(path) : path;
};

/** What an edit takes away, then what it puts there. */
export const replacement = (oldText: string, newText: string) => (read: Read) =>
  [
    [read(oldText), '-'],
    [read(newText), '+'],
  ]
    .flatMap(([text, sign]) => text?.split('\n').map((line) => `${sign} ${line}`) ?? [])
    .join('\n');

/** Asks about the named thing when there is a name, else in general. */
export const named =
  (value: string, withName: MessageKey, without: MessageKey, ...names: string[]): Ask =>
  (read) => {
    const name = read(...names);
    return name ? translate(withName, { [value]: name }) : translate(without);
  };

export const ifGiven =
  (name: string, given: MessageKey, otherwise: MessageKey): Ask =>
  (read) =>
    translate(read(name) ? given : otherwise);

export const askToOpen: Ask = (read) => {
  const address = read('url');
  return address
    ? translate('tools.ask.openSite', { site: urlHost(address) })
    : translate('tools.ask.openPage');
};

export const askToCode: Ask = (read) => {
  const folder = read('cwd');
  return folder
    ? translate('tools.ask.codeTaskIn', { dir: lastPathSegment(folder) })
    : translate('tools.ask.codeTask');
};

export const askForBoard: Ask = (read) =>
  translate(read('restore') === 'true' ? 'tools.ask.boardRestore' : 'tools.ask.boardRead');

/** Text takes the place of another one: without one of them it only comes, or only goes. */
export const askToChangeBoard: Ask = (read) => {
  const [old, text] = [read('find'), read('replace')];
  if (old && !text) return translate('tools.ask.boardRemove');
  return translate(text && !old ? 'tools.ask.boardAdd' : 'tools.ask.boardUpdate');
};

export const askToSchedule: Ask = (read) => {
  const name = read('name');
  const cron = read('cron');
  if (name && cron) return translate('tools.ask.scheduleNamedCron', { name, cron });
  if (name) return translate('tools.ask.scheduleNamed', { name });
  return cron ? translate('tools.ask.scheduleCron', { cron }) : translate('tools.ask.schedule');
};

export const askToStart: Ask = (read) =>
  translate('tools.ask.processStart', {
    limit: durationText(Number(read('maxDurationSec') ?? 1800)),
  });

const lastPathSegment = (path: string) => path.split('/').findLast(Boolean) ?? path;

const urlHost = (address: string) => (URL.canParse(address) && new URL(address).host) || address;

/** When a background process is stopped by itself, such as “1m 30s”. */
export function durationText(givenSeconds: number): string {
  const total = Math.round(Number.isFinite(givenSeconds) ? givenSeconds : 1800);
  if (total < 60) return `${total}s`;
  const seconds = total % 60;
  const minutes = `${Math.floor(total / 60)}m`;
  return seconds === 0 ? minutes : `${minutes} ${seconds}s`;
}
