import { useT } from '../../text/translation';
import { FilePicture } from '../FilePicture';
import type { CardFaceProps } from './CardFace';
import { DownloadButton } from './DownloadButton';

interface ImageFaceProps extends CardFaceProps {
  picture: Blob;
  onBroken(): void;
}

export function ImageFace({
  attachment: { filename },
  size,
  download,
  onOpen,
  picture,
  onBroken,
}: ImageFaceProps) {
  const t = useT();
  return (
    <div
      role="group"
      aria-label={t('attachments.label', { name: filename })}
      className="tovrane-image-attachment"
    >
      <button
        type="button"
        aria-label={t('attachments.showFullSize', { name: filename })}
        onClick={onOpen}
      >
        <FilePicture file={picture} name={filename} maxHeight="280px" onBroken={onBroken} />
        <span className="tovrane-image-attachment-ring" />
      </button>
      {!download.isUnavailable && (
        <DownloadButton
          name={filename}
          download={download}
          data-kept-visible={download.isRunning || download.failure !== undefined}
        />
      )}
      <div aria-hidden className="tovrane-image-attachment-caption">
        <span dir="auto" className="truncate">
          {filename}
        </span>
        <span className="shrink-0 opacity-80">{size}</span>
      </div>
    </div>
  );
}
