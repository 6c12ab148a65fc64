// Tools whose calls make something for the person. They are shown as cards, and stay
// while the bots' work is hidden.
import type { ToolCallRow } from '../../messages/transcriptRow';
import { describeTool, type ToolRegistry } from './describeTool';
import { nativeTool } from './nativeTools';

const PREVIEWED_ACTION_SLUGS = new Set([
  'GMAIL_CREATE_EMAIL_DRAFT',
  'GMAIL_UPDATE_DRAFT',
  'GMAIL_SEND_EMAIL',
  'GMAIL_SEND_DRAFT',
  'GMAIL_REPLY_TO_THREAD',
  'GOOGLEDOCS_CREATE_DOCUMENT',
  'GOOGLEDOCS_CREATE_DOCUMENT_MARKDOWN',
  'GOOGLEDOCS_UPDATE_DOCUMENT_MARKDOWN',
  'GOOGLEDOCS_UPDATE_EXISTING_DOCUMENT',
  'GOOGLESHEETS_CREATE_GOOGLE_SHEET1',
  'GOOGLESHEETS_BATCH_UPDATE_SPREADSHEET',
  'GOOGLESHEETS_UPDATE_VALUES_BATCH',
  'GOOGLESHEETS_VALUES_UPDATE',
  'GOOGLESHEETS_SPREADSHEETS_VALUES_APPEND',
  'GOOGLESLIDES_CREATE_PRESENTATION',
  'GOOGLESLIDES_CREATE_SLIDES_MARKDOWN',
  'GOOGLESLIDES_BATCH_UPDATE_PRESENTATION',
]);

/** `gmail__gmail_send_email` asks for GMAIL_SEND_EMAIL. */
export const appAction = (toolName: string): string =>
  (toolName.split('__').at(-1) ?? '').toUpperCase();

export const hasConnectedAppPreview = (toolName: string): boolean =>
  nativeTool(toolName)?.card === 'email' || PREVIEWED_ACTION_SLUGS.has(appAction(toolName));

/** Whether a call makes something for the person. */
export const hasToolPreview = (
  { toolName }: Pick<ToolCallRow, 'toolName'>,
  tools?: ToolRegistry,
): boolean =>
  nativeTool(toolName)?.card !== undefined ||
  (hasConnectedAppPreview(toolName) && describeTool(toolName, tools).kind === 'connection');
