import { Download } from 'lucide-react';
import { IconButton } from '../../kit/IconButton';
import { Spinner } from '../../kit/Spinner';
import { useT } from '../../text/translation';
import type { AttachmentDownload } from './useAttachmentDownload';

interface DownloadButtonProps {
  name: string;
  download: AttachmentDownload;
  'data-kept-visible'?: boolean;
}

/** What the download of a file is called, for those who can't see which file it stands beside. */
export function useDownloadName(name: string, { failure }: AttachmentDownload): string {
  const t = useT();
  return t(failure ? 'attachments.retryDownloadNamed' : 'attachments.downloadNamed', { name });
}

export function DownloadButton({ name, download, ...marks }: DownloadButtonProps) {
  const t = useT();
  const { isRunning, failure } = download;
  return (
    <IconButton
      {...marks}
      label={useDownloadName(name, download)}
      tooltip={t(
        isRunning
          ? 'attachments.downloading'
          : failure
            ? 'attachments.retryDownload'
            : 'attachments.download',
      )}
      // HeroUI lets no such attribute through.
      render={(props) => <button {...props} aria-busy={isRunning} />}
      onPress={download.start}
      className="tovrane-media-overlay-btn shrink-0 rounded-full"
    >
      {isRunning ? <Spinner color="current" /> : <Download className="size-4" />}
    </IconButton>
  );
}
