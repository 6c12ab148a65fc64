import { Button } from '@heroui/react';
import { Download } from 'lucide-react';
import { useT } from '../../text/translation';
import type { CardFaceProps } from './CardFace';
import { useDownloadName } from './DownloadButton';

/** Below a document, which has no room for it on its sheet. */
export function DocumentDownload({
  attachment: { filename },
  download,
}: Pick<CardFaceProps, 'attachment' | 'download'>) {
  const t = useT();
  const { isRunning, isUnavailable, start } = download;
  const name = useDownloadName(filename, download);
  if (isUnavailable) return null;
  return (
    <Button
      size="sm"
      variant="ghost"
      aria-label={name}
      // HeroUI lets no such attributes through.
      render={(props) => <button {...props} aria-busy={isRunning} aria-disabled={isRunning} />}
      onPress={start}
      className="tovrane-artifact-action"
    >
      <Download aria-hidden className="size-3.5" />
      {t(isRunning ? 'attachments.downloading' : 'attachments.download')}
    </Button>
  );
}
