import { useState } from 'react';
import { lazyDialog } from '../kit/lazyView';
import { formatByteSize } from '../text/formatByteSize';
import { DocumentDownload } from './card/DocumentDownload';
import { FileRowFace } from './card/FileRowFace';
import { ImageFace } from './card/ImageFace';
import './card/cards.css';
import { TextAttachmentPreview } from './card/TextAttachmentPreview';
import { useAttachmentDownload } from './card/useAttachmentDownload';
import { attachmentKind } from './model/attachmentKind';
import { attachmentPreviewKind, isPlainText } from './model/attachmentPreviewKind';
import type { NamedFile } from './model/fileName';
import { useAttachmentFile } from './useAttachmentFile';

const AttachmentPreview = lazyDialog(
  async () => (await import('./preview/AttachmentPreview')).AttachmentPreview,
  ({ onClose }) => onClose,
);

/** Longer texts are only read when somebody opens them. */
const INLINE_TEXT_PREVIEW_MAX_BYTES = 524_288;

interface CardAttachment extends NamedFile {
  id: string;
  sizeBytes: number;
}

/** A file as a conversation shows it: a document’s first lines, a picture, or its name. */
export function AttachmentCard({ attachment }: { attachment: CardAttachment }) {
  const { id, filename, sizeBytes } = attachment;
  const previewKind = attachmentPreviewKind(attachment);
  const isDocument =
    (previewKind === 'markdown' || isPlainText(attachment)) &&
    sizeBytes <= INLINE_TEXT_PREVIEW_MAX_BYTES;
  const picture = useAttachmentFile(id, previewKind === 'image').file;
  const [isPictureBroken, setPictureBroken] = useState(false);
  const isImage = picture !== undefined && !isPictureBroken;
  const download = useAttachmentDownload(id, filename);
  const [isOpen, setOpen] = useState(false);

  const kind = attachmentKind(attachment);
  const face = {
    attachment,
    download,
    size: formatByteSize(sizeBytes),
    kind,
    onOpen: () => setOpen(true),
  };
  return (
    <div
      data-attachment-card={id}
      data-image-attachment={isImage ? '' : undefined}
      data-audio-attachment={attachment.mimeType.startsWith('audio/') ? '' : undefined}
      className="max-w-full min-w-0"
    >
      {isDocument ? (
        <TextAttachmentPreview
          attachment={attachment}
          format={previewKind === 'markdown' ? 'markdown' : 'text'}
          meta={`${kind.label} · ${face.size}`}
          onOpen={face.onOpen}
        />
      ) : isImage ? (
        <ImageFace {...face} picture={picture} onBroken={() => setPictureBroken(true)} />
      ) : (
        <FileRowFace {...face} hasPreview={previewKind !== null && previewKind !== 'image'} />
      )}
      {download.failure && (
        <p role="alert" className="mt-1 text-sm text-danger">
          {download.failure.message}
        </p>
      )}
      {isDocument && <DocumentDownload {...face} />}
      {isOpen && <AttachmentPreview attachment={attachment} onClose={() => setOpen(false)} />}
    </div>
  );
}
