import { useT } from '../../text/translation';
import { fileTypeArtwork } from '../model/fileTypeArtwork';
import type { CardFaceProps } from './CardFace';
import { DownloadButton } from './DownloadButton';

interface FileRowFaceProps extends CardFaceProps {
  hasPreview: boolean;
}

export function FileRowFace({
  attachment,
  kind,
  size,
  download,
  onOpen,
  hasPreview,
}: FileRowFaceProps) {
  const t = useT();
  const { filename } = attachment;
  const artwork = fileTypeArtwork(attachment);
  const description = (
    <>
      {artwork === undefined ? (
        <span className="tovrane-file-icon">
          <kind.Icon aria-hidden className="size-4" />
        </span>
      ) : (
        <span className="tovrane-file-mark">
          <img src={artwork} alt="" />
        </span>
      )}
      <span className="flex min-w-0 flex-col text-start">
        <span dir="auto" className="tovrane-file-name text-sm font-medium" title={filename}>
          {filename}
        </span>
        <span className="truncate text-xs text-muted">
          {kind.label} · {size}
        </span>
      </span>
    </>
  );
  return (
    <div
      role="group"
      aria-label={t('attachments.label', { name: filename })}
      className="tovrane-file-attachment"
    >
      {hasPreview ? (
        <button
          type="button"
          aria-label={t('attachments.previewNamed', { name: filename })}
          onClick={onOpen}
          className="tovrane-file-preview-trigger"
        >
          {description}
        </button>
      ) : (
        <div className="tovrane-file-description">{description}</div>
      )}
      {download.isUnavailable ? (
        <span className="shrink-0 px-2 text-xs text-muted">{t('attachments.unavailable')}</span>
      ) : (
        <DownloadButton name={filename} download={download} />
      )}
    </div>
  );
}
