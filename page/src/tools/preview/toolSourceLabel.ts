import { translate } from '../../text/translation';
import type { ToolDescriptor } from '../model/describeTool';
import { nativeTool } from '../model/nativeTools';
import type { ResourcePreviewData } from './connectedAppPreview';

/** The services' own names, which read the same in every language. */
const GOOGLE_SERVICES = {
  document: 'Google Docs',
  spreadsheet: 'Google Sheets',
  slides: 'Google Slides',
  email: 'Gmail',
} as const;

/** Where something was made. */
export function toolSourceLabel(
  toolName: string,
  preview: ResourcePreviewData | undefined,
  { source }: ToolDescriptor,
): string {
  if (nativeTool(toolName)?.card === 'email') return translate('tools.source.emailDraft');
  return preview ? GOOGLE_SERVICES[preview.kind] : source;
}
