// How a bot asks for a yes, in its own voice.
import { summarizeToolInput, truncateWithCount } from '../../messages/toolText';
import type { MessageKey } from '../../text/messages';
import { translate } from '../../text/translation';
import { asPlainObject } from '../model/jsonValues';

export interface ApprovalQuestion {
  question: string;
  /** What exactly would be done, said, opened. */
  detail: string | null;
  detailIsCode: boolean;
}

/** Gives an argument's text, or that of the first of several names that has one. */
type Read = (...names: string[]) => string | undefined;
type Ask = (read: Read, args: unknown) => string;

interface Wording {
  ask: MessageKey | Ask;
  detail?: (read: Read) => string | undefined;
  isCode?: true;
}

/** Asks about the named thing when there is a name, else in general. */
const named =
  (value: string, withName: MessageKey, without: MessageKey, ...names: string[]): Ask =>
  (read) => {
    const name = read(...names);
    return name ? translate(withName, { [value]: name }) : translate(without);
  };
const ifGiven =
  (name: string, given: MessageKey, otherwise: MessageKey): Ask =>
  (read) =>
    translate(read(name) ? given : otherwise);
const text =
  (...names: string[]) =>
  (read: Read) =>
    read(...names);
const fileName = (read: Read) => {
  const path = read('path');
  return path && lastPathSegment(path);
};

const WORDINGS: ReadonlyMap<string, Wording> = new Map<string, Wording>([
  ['shell', { ask: 'tools.ask.shell', detail: text('command'), isCode: true }],
  [
    'code_task',
    {
      ask: (read) => {
        const folder = read('cwd');
        return folder
          ? translate('tools.ask.codeTaskIn', { dir: lastPathSegment(folder) })
          : translate('tools.ask.codeTask');
      },
      detail: (read) => {
        const goal = read('goal');
        return goal && truncateWithCount(goal, 240);
      },
    },
  ],
  ['list_local_connectors', { ask: 'tools.ask.listLocalConnectors' }],
  ['local_code_task', { ask: 'tools.ask.localCodeTask' }],
  [
    'process_start',
    {
      ask: (_, args) => translate('tools.ask.processStart', { limit: durationLimit(args) }),
      detail: text('command'),
      isCode: true,
    },
  ],
  ['process_output', { ask: 'tools.ask.processOutput', detail: text('processId') }],
  ['process_stop', { ask: 'tools.ask.processStop', detail: text('processId') }],
  [
    'fs_write',
    { ask: ifGiven('path', 'tools.ask.saveThisFile', 'tools.ask.saveFile'), detail: fileName },
  ],
  ['fs_read', { ask: 'tools.ask.readFile', detail: fileName }],
  [
    'fs_edit',
    { ask: ifGiven('path', 'tools.ask.editThisFile', 'tools.ask.editFile'), detail: fileName },
  ],
  ['fs_grep', { ask: 'tools.ask.searchFiles', detail: text('pattern'), isCode: true }],
  ['fs_glob', { ask: 'tools.ask.findFiles', detail: text('pattern'), isCode: true }],
  ['attach_file', { ask: 'tools.ask.attachFile', detail: fileName }],
  [
    'browser_navigate',
    {
      ask: (read) => {
        const address = read('url');
        return address
          ? translate('tools.ask.openSite', { site: urlHost(address) })
          : translate('tools.ask.openPage');
      },
      detail: text('url'),
    },
  ],
  ['browser_click', { ask: 'tools.ask.click', detail: text('selector', 'reference') }],
  ['browser_type', { ask: 'tools.ask.type', detail: text('text') }],
  ['browser_read', { ask: 'tools.ask.readPage' }],
  ['screenshot', { ask: 'tools.ask.screenshot' }],
  ['remember', { ask: 'tools.ask.remember', detail: text('fact') }],
  ['forget', { ask: 'tools.ask.forget', detail: text('fact') }],
  ['memory_read', { ask: 'tools.ask.memory', detail: text('query') }],
  ['memory_search', { ask: 'tools.ask.memory', detail: text('query') }],
  ['board_read', { ask: 'tools.ask.boardRead' }],
  ['board_add', { ask: 'tools.ask.boardAdd', detail: text('text', 'title', 'entry') }],
  ['board_update', { ask: 'tools.ask.boardUpdate', detail: text('text', 'id', 'replace', 'find') }],
  [
    'run_skill',
    { ask: named('name', 'tools.ask.runNamedSkill', 'tools.ask.runSkill', 'name', 'skillId') },
  ],
  ['save_skill', { ask: named('name', 'tools.ask.saveNamedSkill', 'tools.ask.saveSkill', 'name') }],
  [
    'send_message',
    {
      ask: named('to', 'tools.ask.messageNamed', 'tools.ask.message', 'botName', 'botId', 'toBot'),
      detail: text('content'),
    },
  ],
  ['schedule_routine', { ask: askToSchedule, detail: text('prompt') }],
  [
    'cancel_routine',
    {
      ask: named('routine', 'tools.ask.cancelNamedRoutine', 'tools.ask.cancelRoutine', 'routine'),
    },
  ],
  [
    'use_identity',
    { ask: named('name', 'tools.ask.identityNamed', 'tools.ask.identity', 'identity', 'name') },
  ],
]);

export function approvalQuestion(toolName: string, args: unknown): ApprovalQuestion {
  const wording = WORDINGS.get(toolName);
  if (!wording) {
    const tool = toolName.replace(/[_-]+/g, ' ').trim();
    return {
      question: translate('tools.ask.fallback', { tool }),
      detail: summarizeToolInput(args, 160) || null,
      detailIsCode: false,
    };
  }
  const read: Read = (...names) => {
    for (const name of names) {
      const value = inputString(args, name);
      if (value) return value;
    }
    return undefined;
  };
  const detail = wording.detail?.(read) ?? null;
  return {
    question: typeof wording.ask === 'string' ? translate(wording.ask) : wording.ask(read, args),
    detail,
    detailIsCode: wording.isCode === true && detail !== null,
  };
}

function askToSchedule(read: Read): string {
  const name = read('name');
  const cron = read('cron');
  if (name && cron) return translate('tools.ask.scheduleNamedCron', { name, cron });
  if (name) return translate('tools.ask.scheduleNamed', { name });
  return cron ? translate('tools.ask.scheduleCron', { cron }) : translate('tools.ask.schedule');
}

export function inputString(args: unknown, name: string): string | undefined {
  const value = asPlainObject(args)?.[name];
  return typeof value === 'string' && value ? value : undefined;
}

const lastPathSegment = (path: string) => path.split('/').findLast(Boolean) ?? path;

const urlHost = (address: string) => (URL.canParse(address) && new URL(address).host) || address;

/** When a background process is stopped by itself, such as “1m 30s”. */
function durationLimit(args: unknown): string {
  const given = asPlainObject(args)?.maxDurationSec;
  const total = Math.round(Number.isFinite(given) ? Number(given) : 1800);
  if (total < 60) return `${total}s`;
  const seconds = total % 60;
  const minutes = `${Math.floor(total / 60)}m`;
  return seconds === 0 ? minutes : `${minutes} ${seconds}s`;
}
