import { isRetryableCode, type ApiFailure } from '../../api/apiFailure';
import { useT } from '../../text/translation';

export function PreviewFailure({ failure }: { failure: ApiFailure }) {
  const t = useT();
  return (
    <div role="alert" className="flex flex-col gap-1">
      <p>{t(isRetryableCode(failure.code) ? 'attachments.previewFailed' : 'attachments.gone')}</p>
      <p className="text-sm text-muted">{failure.message}</p>
    </div>
  );
}
