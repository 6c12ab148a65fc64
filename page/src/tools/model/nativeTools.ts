// All that the page knows of the bots' own tools: a row for each, so that the compiler names the
// one that was forgotten. `null` says that nothing is missing there.
import type { NativeToolName } from '@tovrane/shared/native-tools';
import type { MessageKey } from '../../text/messages';
import {
  askForBoard,
  askToChangeBoard,
  askToCode,
  askToOpen,
  askToSchedule,
  askToStart,
  fileName,
  ifGiven,
  named,
  replacement,
  text,
  type QuestionWording,
} from './questionWording';

/**
 * One row of what the page knows about a tool, read by several modules that each take their own
 * part. The first four fields must be written out even when they are null, so leaving one open is
 * a decision; the optional ones add behaviour only where they are set. With card a call counts as
 * making something for the person, whatever its kind. With file, read takes the lines from the
 * output of a call that went well, written takes the content from the input, and edited shows
 * oldText and newText as removed and added lines.
 */
export interface NativeTool {
  /**
   * Decides the source that describeTool names, such as “File” for fs_read. It is overruled by
   * connection when the name has an app in front or the registry gives mcp as origin, and a tool
   * without a row is told as generic. A further value here also needs an entry in
   * TOOL_SOURCE_KEYS, or that table no longer compiles. The kind file doesn't imply the field
   * file: fs_grep and attach_file have the kind alone, so their details show no lines of code.
   */
  kind: 'file' | 'computer' | 'work' | 'generic';
  /** What a call is called; null leaves it to the orchestrator's label, else to the tool's name. */
  title: MessageKey | null;
  /** How the bot asks for a yes; null asks in general. What it doesn't tell is listed below it. */
  question: QuestionWording | null;
  /** What the bot is doing meanwhile; null leaves it to the orchestrator's label. */
  phase: MessageKey | null;
  /** What its calls make for the person. It has a card, which stays when the work is hidden. */
  card?: 'email' | 'template' | 'visual';
  /** What its calls do with a file, whose lines the details then show. */
  file?: 'read' | 'written' | 'edited';
  /** It answers with what a program has printed. */
  printsOutput?: true;
  /** How its answer begins when the end of the turn cut it short. */
  cutShort?: RegExp;
  /** How its answer begins when it failed, besides what all tools say then. */
  failed?: RegExp;
}

/**
 * Keyed by NativeToolName, so a missing row or an unknown one fails to compile. Lookup takes an
 * exact row first and only then a family by prefix: task_create is found here, while a name such
 * as task_archive would get the general task_ row. Helpers like named and ifGiven merely build
 * functions while this table is set up; they translate when a question is asked. The patterns are
 * anchored to the beginning of an answer, so the same words further down don't count. For shell,
 * “exit 1” and “exit 127” match as failed, “exit 0” does not.
 */
const NATIVE_TOOLS: Readonly<Record<NativeToolName, NativeTool>> = {
  search_templates: { kind: 'generic', title: null, question: null, phase: null },
  read_template: { kind: 'generic', title: null, question: null, phase: null, card: 'template' },
  install_template: { kind: 'generic', title: null, question: null, phase: null },

  preview_email: { kind: 'generic', title: null, question: null, phase: null, card: 'email' },
  present_visual: {
    kind: 'generic',
    title: 'tools.title.presentVisual',
    question: null,
    phase: 'working.preparingSummary',
    card: 'visual',
    failed: /^present_visual (?:failed|refused):/,
  },

  task_list: { kind: 'work', title: null, question: null, phase: 'working.updatingWork' },
  task_read: { kind: 'work', title: null, question: null, phase: 'working.updatingWork' },
  task_create: { kind: 'work', title: null, question: null, phase: 'working.updatingWork' },
  task_update: { kind: 'work', title: null, question: null, phase: 'working.updatingWork' },
  project_create: { kind: 'generic', title: null, question: null, phase: null },

  send_message: {
    kind: 'generic',
    title: null,
    question: {
      ask: named('to', 'tools.ask.messageNamed', 'tools.ask.message', 'botName', 'botId', 'toBot'),
      detail: text('content'),
    },
    phase: 'working.messagingTeam',
  },
  schedule_routine: {
    kind: 'generic',
    title: null,
    question: { ask: askToSchedule, detail: text('prompt') },
    phase: null,
  },
  cancel_routine: {
    kind: 'generic',
    title: null,
    question: {
      ask: named('routine', 'tools.ask.cancelNamedRoutine', 'tools.ask.cancelRoutine', 'routine'),
    },
    phase: null,
  },

  board_read: {
    kind: 'generic',
    title: null,
    question: { ask: askForBoard },
    phase: 'working.checkingBoard',
  },
  board_add: {
    kind: 'generic',
    title: null,
    question: { ask: 'tools.ask.boardAdd', detail: text('text', 'title', 'entry') },
    phase: 'working.updatingBoard',
  },
  board_update: {
    kind: 'generic',
    title: null,
    question: {
      ask: askToChangeBoard,
      // Shows the change as marked lines: find “Mon” and “Tue” on two lines with replace “Wed”
      // gives “- Mon”, “- Tue”, “+ Wed”. With only one of the two arguments, only its lines
      // appear, in step with askToChangeBoard, which then asks about adding or removing. When both
      // are missing, replacement returns an empty string and not undefined, so || is needed to
      // reach the fallback; ?? would leave the detail blank. The fallback prefers the new text and
      // names the entry by its id only when there is no text.
      detail: (read) => replacement('find', 'replace')(read) || read('text', 'id'),
    },
    phase: 'working.updatingBoard',
  },

  save_skill: {
    kind: 'generic',
    title: null,
    question: {
      ask: named('name', 'tools.ask.saveNamedSkill', 'tools.ask.saveSkill', 'name'),
      code: text('script'),
      caption: 'tools.approval.script',
    },
    phase: null,
  },
  run_skill: {
    kind: 'generic',
    title: null,
    question: {
      ask: named('name', 'tools.ask.runNamedSkill', 'tools.ask.runSkill', 'name', 'skillId'),
    },
    phase: null,
  },

  create_bot: { kind: 'generic', title: null, question: null, phase: null },
  edit_bot: { kind: 'generic', title: null, question: null, phase: null },
  delete_bot: { kind: 'generic', title: null, question: null, phase: null },

  memory_read: {
    kind: 'generic',
    title: null,
    question: { ask: 'tools.ask.memory', detail: text('query') },
    phase: 'working.reviewingFiles',
  },
  memory_search: {
    kind: 'generic',
    title: null,
    question: { ask: 'tools.ask.memory', detail: text('query') },
    phase: 'working.reviewingFiles',
  },
  remember: {
    kind: 'generic',
    title: null,
    question: { ask: 'tools.ask.remember', detail: text('fact') },
    phase: null,
  },
  forget: {
    kind: 'generic',
    title: null,
    question: { ask: 'tools.ask.forget', detail: text('fact') },
    phase: null,
  },

  use_identity: {
    kind: 'generic',
    title: null,
    question: {
      ask: named('name', 'tools.ask.identityNamed', 'tools.ask.identity', 'identity', 'name'),
    },
    phase: null,
  },
  screenshot: {
    kind: 'computer',
    title: 'tools.title.captureScreen',
    question: { ask: 'tools.ask.screenshot' },
    phase: 'working.checkingPage',
  },
  capture_screen: {
    kind: 'computer',
    title: 'tools.title.captureScreen',
    question: null,
    phase: 'working.checkingPage',
  },
  record_screen_start: {
    kind: 'computer',
    title: 'tools.title.recordStart',
    question: null,
    phase: null,
  },
  record_screen_stop: {
    kind: 'computer',
    title: 'tools.title.recordStop',
    question: null,
    phase: null,
  },
  mouse_move: { kind: 'computer', title: 'tools.title.mouseMove', question: null, phase: null },
  mouse_click: { kind: 'computer', title: 'tools.title.mouseClick', question: null, phase: null },
  mouse_scroll: { kind: 'computer', title: 'tools.title.mouseScroll', question: null, phase: null },
  keyboard: { kind: 'computer', title: 'tools.title.keyboard', question: null, phase: null },

  browser_navigate: {
    kind: 'computer',
    title: null,
    question: { ask: askToOpen, detail: text('url') },
    phase: 'working.checkingPage',
  },
  browser_read: {
    kind: 'computer',
    title: null,
    question: { ask: 'tools.ask.readPage' },
    phase: 'working.checkingPage',
  },
  browser_click: {
    kind: 'computer',
    title: null,
    question: { ask: 'tools.ask.click', detail: text('selector', 'reference') },
    phase: 'working.checkingPage',
  },
  browser_type: {
    kind: 'computer',
    title: null,
    question: { ask: 'tools.ask.type', detail: text('text') },
    phase: 'working.checkingPage',
  },

  fs_read: {
    kind: 'file',
    title: 'tools.title.fsRead',
    question: { ask: 'tools.ask.readFile', detail: fileName },
    phase: 'working.reviewingFiles',
    file: 'read',
  },
  fs_grep: {
    kind: 'file',
    title: 'tools.title.fsGrep',
    question: { ask: 'tools.ask.searchFiles', code: text('pattern') },
    phase: 'working.reviewingFiles',
  },
  fs_glob: {
    kind: 'file',
    title: 'tools.title.fsGlob',
    question: { ask: 'tools.ask.findFiles', code: text('pattern') },
    phase: 'working.reviewingFiles',
  },
  fs_write: {
    kind: 'file',
    title: 'tools.title.fsWrite',
    question: {
      ask: ifGiven('path', 'tools.ask.saveThisFile', 'tools.ask.saveFile'),
      detail: fileName,
      code: text('content'),
      needs: 'content',
    },
    phase: 'working.preparingFiles',
    file: 'written',
  },
  fs_edit: {
    kind: 'file',
    title: 'tools.title.fsEdit',
    question: {
      ask: ifGiven('path', 'tools.ask.editThisFile', 'tools.ask.editFile'),
      detail: fileName,
      code: replacement('oldText', 'newText'),
    },
    phase: 'working.preparingFiles',
    file: 'edited',
  },
  attach_file: {
    kind: 'file',
    title: 'tools.title.attachFile',
    question: { ask: 'tools.ask.attachFile', detail: fileName },
    phase: 'working.preparingFiles',
  },

  shell: {
    kind: 'computer',
    title: 'tools.title.shell',
    question: { ask: 'tools.ask.shell', code: text('command') },
    phase: 'working.runningCommand',
    printsOutput: true,
    cutShort: /^shell: the turn was cancelled/,
    failed: /^(?:exit [1-9]\d*(?!\w)|shell: the command was still running|shell ".*" failed:)/,
  },
  process_start: {
    kind: 'computer',
    title: 'tools.title.processStart',
    question: { ask: askToStart, code: text('command') },
    phase: 'working.runningCommand',
    printsOutput: true,
    cutShort: /^process_start: the turn was cancelled/,
  },
  process_output: {
    kind: 'computer',
    title: 'tools.title.processOutput',
    question: { ask: 'tools.ask.processOutput', detail: text('processId') },
    phase: 'working.runningCommand',
    printsOutput: true,
    cutShort: /^process_output: stopped waiting because the turn was cancelled/,
  },
  process_stop: {
    kind: 'computer',
    title: 'tools.title.processStop',
    question: { ask: 'tools.ask.processStop', detail: text('processId') },
    phase: 'working.runningCommand',
    printsOutput: true,
  },

  code_task: {
    kind: 'computer',
    title: 'tools.title.codeTask',
    question: { ask: askToCode, detail: text('goal') },
    phase: 'working.coding',
    cutShort: /^code_task · cancelled/,
    failed: /^code_task · (?:failed|stalled)/,
  },
  list_local_connectors: {
    kind: 'computer',
    title: 'tools.title.listLocalConnectors',
    question: { ask: 'tools.ask.listLocalConnectors' },
    phase: 'working.checkingLocalConnectors',
  },
  local_code_task: {
    kind: 'computer',
    title: 'tools.title.localCodeTask',
    question: { ask: 'tools.ask.localCodeTask' },
    phase: 'working.localCoding',
    cutShort: /^local_code_task · (?:cancelled|interrupted)/,
    failed: /^local_code_task (?:· failed|refused)/,
  },
};

/** What is known of tools that only a newer orchestrator has, by how their names begin. */
const FAMILIES: readonly [prefix: string, NativeTool][] = [
  ['browser_', { kind: 'computer', title: null, question: null, phase: 'working.checkingPage' }],
  ...['task_', 'goal_', 'deliverable_'].map((prefix): [string, NativeTool] => [
    prefix,
    { kind: 'work', title: null, question: null, phase: 'working.updatingWork' },
  ]),
];

/** Undefined for the tool of a connected app, and for one that nobody here has heard of. */
export const nativeTool = (name: string): NativeTool | undefined =>
  Object.hasOwn(NATIVE_TOOLS, name)
    ? NATIVE_TOOLS[name as NativeToolName]
    : FAMILIES.find(([prefix]) => name.startsWith(prefix))?.[1];
