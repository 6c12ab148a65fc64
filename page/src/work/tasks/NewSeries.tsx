import { Repeat } from 'lucide-react';
import { useEffect, useEffectEvent } from 'react';
import { describeCron } from '../../schedule/describeCron';
import { useT } from '../../text/translation';
import { useNewSeries } from '../useNewSeries';

/** Tells of repeating tasks that have no card yet, until the person leaves the tasks again. */
export function NewSeries({ isColumn }: { isColumn: boolean }) {
  const t = useT();
  const [made = [], keep] = useNewSeries();
  const leave = useEffectEvent(() => keep(undefined));
  useEffect(() => () => leave(), []);
  return (
    <div
      className={`sticky start-0 w-full shrink-0 px-5 ${isColumn ? 'mx-auto max-w-[1160px]' : ''}`}
    >
      {made.map(({ id, title, cron }) => (
        <p key={id} className="flex items-start gap-2 pb-2 text-sm">
          <Repeat aria-hidden className="mt-0.75 size-3.5 shrink-0 text-muted" />
          <span className="min-w-0 wrap-anywhere">
            <bdi className="font-medium">{title}</bdi>{' '}
            <span className="inline-block text-xs text-muted">
              {t('work.taskDetailsPane.repeats')} · {describeCron(cron, t)}
            </span>
          </span>
        </p>
      ))}
    </div>
  );
}
