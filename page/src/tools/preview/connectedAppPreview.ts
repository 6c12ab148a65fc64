// What a call to a connected app writes or sends, as far as its arguments and its answer tell.
import {
  asPlainObject,
  asRecord,
  parseJsonString,
  type PlainObject,
} from '../../messages/jsonValues';
import type { ShownToolStatus } from '../../messages/partRenderers';
import { truncateWithCount } from '../../messages/toolText';
import type { MessageKey } from '../../text/messages';
import { translate } from '../../text/translation';
import { appAction, hasConnectedAppPreview } from '../model/outputTools';
import type { ToolField } from '../model/toolFields';
import { googleFileUrl, type ResourceKind } from './googleFileUrl';

export interface ResourcePreviewData {
  kind: ResourceKind;
  title: string;
  fields: ToolField[];
  body?: string;
  /** Shown as source, never as a page. */
  bodyIsHtml?: boolean;
  /** What is written into a spreadsheet, row by row. */
  rows?: readonly (readonly unknown[])[];
  /** What has come of it, once it is done. */
  receipt?: string;
  /** Tells a file from another one with the same title. */
  fileId?: string;
  url?: string;
}

export function connectedAppPreview(
  toolName: string,
  input: unknown,
  output: unknown,
  status: ShownToolStatus,
): ResourcePreviewData | undefined {
  if (!hasConnectedAppPreview(toolName)) return undefined;
  const action = appAction(toolName);
  const args = asRecord(input);
  const isDone = status === 'ok';
  return action === 'PREVIEW_EMAIL' || action.startsWith('GMAIL_')
    ? emailPreview(action, args, isDone)
    : filePreview(action, args, answerData(output), isDone);
}

/** Some apps wrap their answer in `data`, and some of these give it there as JSON. */
function answerData(output: unknown): PlainObject {
  const answer = parseJsonString(output);
  return asRecord(parseJsonString(asPlainObject(answer)?.data ?? answer));
}

const ADDRESS_FIELDS: readonly [MessageKey, string[]][] = [
  ['tools.email.from', ['from_email', 'sender']],
  ['tools.email.to', ['recipient_email', 'to']],
  ['tools.email.alsoTo', ['extra_recipients']],
  ['tools.email.cc', ['cc']],
  ['tools.email.bcc', ['bcc']],
];

function emailPreview(action: string, args: PlainObject, isDone: boolean): ResourcePreviewData {
  const isPreview = action === 'PREVIEW_EMAIL';
  const isDraft = isPreview || (action.includes('DRAFT') && action !== 'GMAIL_SEND_DRAFT');
  const subject = firstFieldText(args, ['subject']);
  const body = firstFieldText(args, ['body', 'message_body', 'messageText', 'snippet']);
  return {
    kind: 'email',
    title: truncateWithCount(
      subject ?? translate(isDraft ? 'tools.email.draft' : 'tools.email'),
      160,
    ),
    fields: ADDRESS_FIELDS.flatMap(([key, names]) =>
      textField(key, firstFieldText(args, names), 500),
    ),
    ...(body !== undefined && {
      body: truncateWithCount(body, 20_000),
      bodyIsHtml: args.is_html === true,
    }),
    ...(isDone && {
      receipt: translate(
        isPreview
          ? 'tools.email.previewOnly'
          : isDraft
            ? 'tools.email.draftSaved'
            : 'tools.email.sent',
      ),
    }),
  };
}

export const FILE_ID_NAMES = ['document', 'spreadsheet', 'presentation'].flatMap((file) => [
  `${file}_id`,
  `${file}Id`,
]);

const UNTITLED = {
  document: 'tools.resource.document',
  spreadsheet: 'tools.resource.spreadsheet',
  slides: 'tools.resource.presentation',
} as const;

function filePreview(
  action: string,
  args: PlainObject,
  data: PlainObject,
  isDone: boolean,
): ResourcePreviewData {
  const kind = action.startsWith('GOOGLEDOCS_')
    ? 'document'
    : action.startsWith('GOOGLESHEETS_')
      ? 'spreadsheet'
      : 'slides';
  const title =
    firstFieldText(data, ['title']) ??
    firstFieldText(asRecord(data.properties), ['title']) ??
    firstFieldText(args, ['title']) ??
    translate(UNTITLED[kind]);
  const range = firstFieldText(data, ['updatedRange']) ?? firstFieldText(args, ['range']);
  const cells = typeof data.updatedCells === 'number' ? String(data.updatedCells) : undefined;
  const slides = Array.isArray(data.slides) ? String(data.slides.length) : undefined;
  const body = firstFieldText(args, ['text', 'markdown_text', 'markdown']);
  const url = googleFileUrl(
    firstFieldText(data, ['documentUrl', 'spreadsheetUrl', 'presentationUrl', 'url']),
    kind,
  );
  const fileId = firstFieldText(args, FILE_ID_NAMES);
  return {
    kind,
    title: truncateWithCount(title, 160),
    fields: [
      ...textField('tools.resource.range', range, 240),
      ...textField('tools.resource.cellsUpdated', cells),
      ...textField('tools.resource.slides', slides),
    ],
    ...(body !== undefined && { body: truncateWithCount(body, 1200) }),
    ...(fileId !== undefined && { fileId }),
    ...(isDone && {
      receipt: translate(
        action.includes('CREATE') ? 'tools.resource.created' : 'tools.resource.updated',
      ),
      ...(url !== undefined && { url }),
    }),
  };
}

const textField = (key: MessageKey, value: string | undefined, limit = Infinity): ToolField[] =>
  value === undefined ? [] : [{ label: translate(key), value: truncateWithCount(value, limit) }];

/** Apps name one thing in several ways: the first that says something counts. */
function firstFieldText(record: PlainObject, names: readonly string[]): string | undefined {
  for (const name of names) {
    const value = record[name];
    if (typeof value === 'string' && value.trim()) return value;
    if (!Array.isArray(value)) continue;
    const texts = value.filter((entry) => typeof entry === 'string' && entry.trim());
    if (texts.length > 0) return texts.slice(0, 8).join(', ');
  }
  return undefined;
}
