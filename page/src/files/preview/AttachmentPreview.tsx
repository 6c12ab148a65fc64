import { downloadBlob } from '../downloadBlob';
import {
  attachmentPreviewKind,
  isPlainText,
  type PreviewKind,
} from '../model/attachmentPreviewKind';
import type { NamedFile } from '../model/fileName';
import { useAttachmentFile } from '../useAttachmentFile';
import { useFileContent } from '../useFileContent';
import { AttachmentReader } from './AttachmentReader';
import { PreviewDialog } from './PreviewDialog';
import { readPreviewText } from './readPreviewText';

interface PreviewedAttachment extends NamedFile {
  id: string;
}

interface AttachmentPreviewProps {
  attachment: PreviewedAttachment;
  onClose(): void;
}

/** An attachment opened inside the app. Closing it means not to draw it any more. */
export function AttachmentPreview({ attachment, onClose }: AttachmentPreviewProps) {
  const kind = attachmentPreviewKind(attachment);
  return kind && <OpenPreview attachment={attachment} kind={kind} onClose={onClose} />;
}

function OpenPreview({
  attachment,
  kind,
  onClose,
}: AttachmentPreviewProps & { kind: PreviewKind }) {
  const { file, failure } = useAttachmentFile(attachment.id);
  const isText = kind === 'markdown' || kind === 'text';
  const content = useFileContent(isText ? file : undefined, readPreviewText);
  const preview = {
    attachment,
    failure,
    content,
    onClose,
    onSave: file && (() => downloadBlob(file, attachment.filename)),
  };
  return kind === 'markdown' || (kind === 'text' && isPlainText(attachment)) ? (
    <AttachmentReader {...preview} format={kind} />
  ) : (
    <PreviewDialog {...preview} kind={kind} file={file} />
  );
}
