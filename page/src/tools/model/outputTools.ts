// Tools whose calls make something for the person. They are shown as cards, and stay
// while the bots' work is hidden.
import { describeTool, type ToolRegistry } from './describeTool';

const PREVIEWED_ACTIONS = new Set([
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
  toolName === 'preview_email' || PREVIEWED_ACTIONS.has(appAction(toolName));

const OWN_OUTPUT_TOOLS = new Set(['read_template', 'preview_email', 'present_visual']);

export const isOutputTool = (toolName: string, tools?: ToolRegistry): boolean =>
  OWN_OUTPUT_TOOLS.has(toolName) ||
  (hasConnectedAppPreview(toolName) && describeTool(toolName, tools).kind === 'connection');
