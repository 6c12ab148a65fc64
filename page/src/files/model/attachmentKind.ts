import { File, FileArchive, FileText, FileType, Film, Image, type LucideIcon } from 'lucide-react';
import type { MessageKey } from '../../text/messages';
import { translate } from '../../text/translation';
import { TOOL_KIND_ICONS } from '../../tools/model/toolIcons';
import { extensionOf, type NamedFile } from './fileName';

type Kind = [label: MessageKey, icon: LucideIcon];

/** What a file is to a person: a word for it and a plain icon. */
export function attachmentKind(file: NamedFile): { label: string; Icon: LucideIcon } {
  const [label, Icon] = kindOf(file);
  return { label: translate(label), Icon };
}

function kindOf({ filename, mimeType }: NamedFile): Kind {
  const extension = extensionOf(filename);
  const isOne = (...extensions: string[]) => extensions.includes(extension);
  const says = (word: string) => mimeType.includes(word);

  if (mimeType.startsWith('image/')) return ['attachments.kind.image', Image];
  if (mimeType.startsWith('video/')) return ['attachments.kind.video', Film];
  if (mimeType === 'application/pdf') return ['attachments.kind.pdf', FileType];
  if (
    mimeType === 'text/csv' ||
    says('spreadsheet') ||
    says('excel') ||
    isOne('xlsx', 'xls', 'csv', 'ods')
  ) {
    return ['attachments.kind.spreadsheet', TOOL_KIND_ICONS.spreadsheet];
  }
  if (says('presentation') || says('powerpoint') || isOne('pptx', 'ppt', 'odp')) {
    return ['attachments.kind.presentation', TOOL_KIND_ICONS.slides];
  }
  if (mimeType === 'message/rfc822' || isOne('eml')) {
    return ['attachments.kind.email', TOOL_KIND_ICONS.email];
  }
  if (says('wordprocessing') || isOne('doc', 'docx', 'odt')) {
    return ['attachments.kind.document', FileText];
  }
  if (mimeType === 'text/markdown' || isOne('md')) return ['attachments.kind.markdown', FileText];
  if (mimeType === 'application/zip') return ['attachments.kind.archive', FileArchive];
  if (mimeType === 'application/json') return ['attachments.kind.json', FileText];
  if (mimeType.startsWith('text/')) return ['attachments.kind.text', FileText];
  return ['attachments.kind.file', File];
}
