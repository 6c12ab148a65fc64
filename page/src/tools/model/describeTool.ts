import type { ToolInfo } from '@tovrane/shared/rest';
import { truncateWithCount } from '../../messages/toolText';
import type { MessageKey } from '../../text/messages';
import { translate } from '../../text/translation';
import { asPlainObject } from './jsonValues';
import { humanizeToolName, ownToolTitle } from './toolNames';

export type ToolKind = 'connection' | 'file' | 'computer' | 'work' | 'generic';

export interface ToolDescriptor {
  kind: ToolKind;
  /** Where it acts: “Gmail”, “Computer”. */
  source: string;
  /** What it does. */
  title: string;
}

export type ToolRegistry = ReadonlyMap<string, Pick<ToolInfo, 'origin' | 'label'>>;

const SOURCE_KEYS = {
  connection: 'tools.source.connection',
  computer: 'tools.source.computer',
  file: 'tools.source.file',
  work: 'tools.source.work',
  generic: 'tools.source.generic',
} as const satisfies Record<ToolKind, MessageKey>;

const COMPUTER_TOOL_NAMES = new Set([
  'shell',
  'code_task',
  'local_code_task',
  'list_local_connectors',
  'process_start',
  'process_output',
  'process_stop',
  'capture_screen',
  'screenshot',
  'mouse_move',
  'mouse_click',
  'mouse_scroll',
  'keyboard',
  'record_screen_start',
  'record_screen_stop',
]);

const FILE_TOOL_NAMES = new Set([
  'fs_read',
  'fs_write',
  'fs_edit',
  'fs_grep',
  'fs_glob',
  'attach_file',
]);

/** Names the tool of a call for people. */
export function describeTool(name: string, tools?: ToolRegistry): ToolDescriptor {
  const entry = tools?.get(name);
  const separator = name.indexOf('__');
  const isOfApp = separator > 0;
  const kind = entry?.origin === 'mcp' || isOfApp ? 'connection' : ownToolKind(name);
  const action = (isOfApp ? name.slice(separator + 2) : name).replace(
    /^(?:gmail|googledocs|googlesheets|googleslides)_/i,
    '',
  );
  const source = isOfApp
    ? humanizeToolName(name.slice(0, separator))
    : translate(SOURCE_KEYS[kind]);
  const title = entry?.label || ownToolTitle(name, translate) || humanizeToolName(action);
  return { kind, source: truncateWithCount(source, 60), title: truncateWithCount(title, 100) };
}

export function ownToolKind(name: string): Exclude<ToolKind, 'connection'> {
  if (FILE_TOOL_NAMES.has(name)) return 'file';
  if (name.startsWith('browser_') || COMPUTER_TOOL_NAMES.has(name)) return 'computer';
  return /^(?:task|goal|deliverable)_/.test(name) ? 'work' : 'generic';
}

/** A call's state in one line, such as “Read a file (running)”; null for anything else. */
export function toolStatusLine(value: unknown): string | null {
  const { toolName, status } = asPlainObject(value) ?? {};
  return typeof toolName === 'string' && typeof status === 'string'
    ? `${describeTool(toolName).title} (${status})`
    : null;
}
