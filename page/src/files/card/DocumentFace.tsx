import { Button } from '@heroui/react';
import { Download } from 'lucide-react';
import { useT } from '../../text/translation';
import type { CardFaceProps } from './CardFace';
import { useDownloadName } from './DownloadButton';
import { TextAttachmentPreview } from './TextAttachmentPreview';

interface DocumentFaceProps extends CardFaceProps {
  format: 'markdown' | 'text';
}

export function DocumentFace({
  attachment,
  kind,
  size,
  download,
  onOpen,
  format,
}: DocumentFaceProps) {
  const t = useT();
  const downloadName = useDownloadName(attachment.filename, download);
  return (
    <>
      <TextAttachmentPreview
        attachment={attachment}
        format={format}
        meta={`${kind.label} · ${size}`}
        onOpen={onOpen}
      />
      {!download.isUnavailable && (
        <Button
          size="sm"
          variant="ghost"
          aria-label={downloadName}
          aria-disabled={download.isRunning}
          aria-busy={download.isRunning}
          onPress={download.start}
          className="tovrane-artifact-action"
        >
          <Download aria-hidden className="size-3.5" />
          {t(download.isRunning ? 'attachments.downloading' : 'attachments.download')}
        </Button>
      )}
    </>
  );
}
