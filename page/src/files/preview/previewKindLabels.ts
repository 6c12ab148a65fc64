import type { MessageKey } from '../../text/messages';
import type { PreviewKind } from '../model/attachmentPreviewKind';

export const PREVIEW_KIND_LABEL_KEYS: Readonly<Record<PreviewKind, MessageKey>> = {
  image: 'attachments.kind.image',
  video: 'attachments.kind.video',
  pdf: 'attachments.kind.pdf',
  markdown: 'attachments.kind.markdown',
  text: 'attachments.kind.text',
};
