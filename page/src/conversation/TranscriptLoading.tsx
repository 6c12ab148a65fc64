import { Spinner } from '../kit/Spinner';
import { useT } from '../text/translation';

export function TranscriptLoading() {
  const t = useT();
  return (
    <div
      role="status"
      data-transcript-loading
      className="m-auto flex items-center gap-2.5 p-8 text-sm text-muted"
    >
      <Spinner />
      {t('transcript.loading')}
    </div>
  );
}
