import { asPlainObject } from '../../messages/jsonValues';
import {
  connectedAppPreview,
  FILE_ID_NAMES,
  type ResourcePreviewData,
} from '../preview/connectedAppPreview';
import { requestFields, type BotNames } from '../model/requestFields';

const BODY_NAMES = [
  'body',
  'message_body',
  'messageText',
  'snippet',
  'text',
  'markdown_text',
  'markdown',
];

/** What a call would write or send: as its card will tell it, but with nothing left out. */
export function connectedAppRequest(
  toolName: string,
  input: unknown,
  bots?: BotNames,
): ResourcePreviewData | undefined {
  const preview = connectedAppPreview(toolName, input, undefined, 'awaiting-approval');
  const args = asPlainObject(input);
  if (!preview || !args) return undefined;
  // “me” is the mailbox that the person has connected.
  const told = new Set(args.user_id === 'me' ? ['user_id'] : []);
  const read = (names: readonly string[]) => {
    for (const name of names) {
      const value = args[name];
      if (typeof value !== 'string' || !value.trim()) continue;
      told.add(name);
      return value;
    }
    return undefined;
  };

  const title = read(preview.kind === 'email' ? ['subject'] : ['title', ...FILE_ID_NAMES]);
  const body = read(BODY_NAMES);
  const rows = isTable(args.values) ? args.values : undefined;
  if (rows) told.add('values');
  // The text is shown as what it is.
  if (body !== undefined && typeof args.is_html === 'boolean') told.add('is_html');
  return {
    ...preview,
    title: title ?? preview.title,
    fields: requestFields(args, told, bots),
    ...(body !== undefined && { body }),
    ...(rows && { rows }),
  };
}

const isTable = (value: unknown): value is unknown[][] =>
  Array.isArray(value) &&
  value.length > 0 &&
  value.every((row) => Array.isArray(row) && row.length > 0);
