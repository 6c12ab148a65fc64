import { Skeleton } from '@heroui/react';
import { Spinner } from '../kit/Spinner';
import { useT } from '../text/translation';

export function GateConnecting() {
  const t = useT();
  return (
    <div role="status" className="tovrane-gate-connecting">
      <p className="flex items-center justify-center gap-2 text-base font-medium">
        <Spinner />
        {t('launch.launchGate.connecting')}
      </p>
      <p className="mt-1 text-muted">{t('launch.launchGate.checkingYourOrchestratorAndWho')}</p>
      <div aria-hidden className="mt-7 flex flex-col items-center gap-2.5">
        <Skeleton className="h-2.5 w-full rounded-full" />
        <Skeleton className="h-2.5 w-4/5 rounded-full" />
        <Skeleton className="h-2.5 w-2/3 rounded-full" />
      </div>
    </div>
  );
}
