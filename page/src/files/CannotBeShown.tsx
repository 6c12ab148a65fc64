import { useT } from '../text/translation';

/** In place of a file that is here, but of no kind that the page can draw or play. */
export function CannotBeShown({ problem }: { problem: string }) {
  const t = useT();
  return (
    <div role="alert" className="flex flex-col items-center gap-1 px-6 py-16 text-center">
      <p>{problem}</p>
      <p className="text-sm text-muted">{t('attachments.pdf.downloadHint')}</p>
    </div>
  );
}
