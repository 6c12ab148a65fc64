// What tools are called in front of people.
import type { CodingTaskProgress } from '../../messages/codingTaskProgress';
import type { Translate } from '../../text/createTranslation';
import type { MessageKey } from '../../text/messages';

const TOOL_TITLE_KEYS: ReadonlyMap<string, MessageKey> = new Map([
  ['shell', 'tools.title.shell'],
  ['code_task', 'tools.title.codeTask'],
  ['local_code_task', 'tools.title.localCodeTask'],
  ['list_local_connectors', 'tools.title.listLocalConnectors'],
  ['process_start', 'tools.title.processStart'],
  ['process_output', 'tools.title.processOutput'],
  ['process_stop', 'tools.title.processStop'],
  ['capture_screen', 'tools.title.captureScreen'],
  ['screenshot', 'tools.title.captureScreen'],
  ['mouse_move', 'tools.title.mouseMove'],
  ['mouse_click', 'tools.title.mouseClick'],
  ['mouse_scroll', 'tools.title.mouseScroll'],
  ['keyboard', 'tools.title.keyboard'],
  ['record_screen_start', 'tools.title.recordStart'],
  ['record_screen_stop', 'tools.title.recordStop'],
  ['fs_read', 'tools.title.fsRead'],
  ['fs_write', 'tools.title.fsWrite'],
  ['fs_edit', 'tools.title.fsEdit'],
  ['fs_grep', 'tools.title.fsGrep'],
  ['fs_glob', 'tools.title.fsGlob'],
  ['attach_file', 'tools.title.attachFile'],
  ['present_visual', 'tools.title.presentVisual'],
]);

/** What one of our own tools does, in words; undefined for any other. */
export function ownToolTitle(name: string, translate: Translate): string | undefined {
  const key = TOOL_TITLE_KEYS.get(name);
  return key && translate(key);
}

/** `GMAIL_SEND_EMAIL` reads “Gmail send email”. */
export function humanizeToolName(name: string): string {
  const words = name.replace(/[_-]+/g, ' ').trim().toLowerCase();
  return words.charAt(0).toUpperCase() + words.slice(1);
}

/** What a coding task is doing in its present step. */
export function toolTitle(
  { toolName, action, target }: CodingTaskProgress,
  translate: Translate,
): string | undefined {
  if (!toolName) return action;
  const title =
    toolName === 'finish_task'
      ? translate('tools.coding.wrappingUp')
      : (ownToolTitle(toolName, translate) ?? humanizeToolName(toolName));
  return target ? `${title} · ${target}` : title;
}
