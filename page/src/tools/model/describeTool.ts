/*
 * Turns the name of a tool into what people read: what kind it is, where it acts and what it does.
 * It combines three sources: the optional registry, the page's own table of native tools and,
 * failing both, the name itself made readable. The status line builds on the same description but
 * passes no registry, so registry labels don't show up there.
 */
import type { ToolInfo } from '@tovrane/shared/rest';
import { asRecord } from '../../messages/jsonValues';
import { truncateWithCount } from '../../messages/toolText';
import type { MessageKey } from '../../text/messages';
import { translate } from '../../text/translation';
import { nativeTool, type NativeTool } from './nativeTools';
import { humanizeToolName } from './toolNames';

export type ToolKind = NativeTool['kind'] | 'connection';

export interface ToolDescriptor {
  kind: ToolKind;
  /** Where it acts: “Gmail”, “Computer”. */
  source: string;
  /** What it does. */
  title: string;
}

export type ToolRegistry = ReadonlyMap<string, Pick<ToolInfo, 'origin' | 'label'>>;

/**
 * The satisfies clause makes a new kind without a source text a compile error, while the keys keep
 * their literal types.
 */
const TOOL_SOURCE_KEYS = {
  connection: 'tools.source.connection',
  computer: 'tools.source.computer',
  file: 'tools.source.file',
  work: 'tools.source.work',
  generic: 'tools.source.generic',
} as const satisfies Record<ToolKind, MessageKey>;

/** Names the tool of a call for people. */
export function describeTool(name: string, tools?: ToolRegistry): ToolDescriptor {
  const entry = tools?.get(name);
  const separator = name.indexOf('__');
  // In gmail__GMAIL_SEND_EMAIL the separator stands at 5. A name without one gives -1 and __notes
  // gives 0; neither has an app in front.
  const isOfApp = separator > 0;
  const native = nativeTool(name);
  // A registry entry of mcp origin is enough, so GMAIL_SEND_DRAFT counts as a connection without
  // any prefix. This goes before the native kind.
  const isOfPlugin = entry?.origin === 'mcp' || isOfApp;
  const kind: ToolKind = isOfPlugin ? 'connection' : (native?.kind ?? 'generic');
  // Drops the app's name where the action repeats it: gmail__GMAIL_SEND_EMAIL becomes
  // GMAIL_SEND_EMAIL, then SEND_EMAIL, which is told as “Send email”.
  const action = (isOfApp ? name.slice(separator + 2) : name).replace(
    /^(?:gmail|googledocs|googlesheets|googleslides)_/i,
    '',
  );
  const source = isOfApp
    ? humanizeToolName(name.slice(0, separator))
    : translate(TOOL_SOURCE_KEYS[kind]);
  // The registry's label wins over the native title. An empty label counts as none, which is why
  // this is || and not ??.
  const title =
    entry?.label || (native?.title ? translate(native.title) : humanizeToolName(action));
  return { kind, source: truncateWithCount(source, 60), title: truncateWithCount(title, 100) };
}

/** A call's state in one line, such as “Read a file (running)”; null for anything else. */
export function toolStatusLine(value: unknown): string | null {
  // Takes any value, so both fields are checked before they are used.
  const { toolName, status } = asRecord(value);
  return typeof toolName === 'string' && typeof status === 'string'
    ? `${describeTool(toolName).title} (${status})`
    : null;
}
