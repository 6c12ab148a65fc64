import type { ReactNode } from 'react';
import { useSessionHasEnded } from '../../api/ApiClientContext';
import { FailureBanner } from '../../kit/FailureBanner';
import { keepFocus } from '../../kit/keepFocus';
import { ConnectionBadge } from '../../live/ConnectionBadge';
import { useCrew } from '../../live/CrewContext';
import { useT } from '../../text/translation';
import { workScopeLabel } from '../model/workScope';
import type { WorkView } from '../model/workView';
import { useWorkScope } from './useWorkScope';

interface WorkPaneProps {
  view: WorkView;
  /** What is shown stands in a column, and the header keeps to it. */
  isColumn?: boolean;
  /** What the person can do with the whole view, in its header. */
  actions: ReactNode;
  children: ReactNode;
}

/** The frame around each view of the work. Its body scrolls. */
export function WorkPane({ view, isColumn = false, actions, children }: WorkPaneProps) {
  const t = useT();
  const { scope, projects } = useWorkScope();
  const { connection } = useCrew();
  const hasSessionEnded = useSessionHasEnded();
  const title = t(`work.view.${view}`);
  return (
    <section
      ref={keepFocus}
      aria-label={title}
      data-work-view={view}
      className="@container flex min-h-0 flex-1 flex-col"
    >
      {/* Room for a scroll bar as below it, or the two would not be in line. */}
      <header className="window-drag h-14 shrink-0 overflow-hidden scrollbar-gutter-stable">
        <div
          className={`mx-auto flex h-full items-center gap-3 ps-5 pe-3 ${isColumn ? 'max-w-[1160px]' : ''}`}
        >
          <h1 tabIndex={-1} className="truncate text-lg font-semibold">
            {title}
          </h1>
          <span className="min-w-0 flex-1 truncate text-sm text-muted" data-work-scope>
            {workScopeLabel(scope, projects, t)}
          </span>
          <div className="window-no-drag flex shrink-0 items-center gap-1.5">
            {!hasSessionEnded && <ConnectionBadge state={connection} />}
            {actions}
          </div>
        </div>
      </header>
      {hasSessionEnded && (
        <FailureBanner className="mx-5 mb-2">
          {t('api.apiError.yourSessionHasEndedSign')}
        </FailureBanner>
      )}
      {/* A layer of its own: scrolling moves what is painted, in place of painting it again. */}
      <div className="relative flex min-h-0 flex-1 flex-col overflow-auto scrollbar-gutter-stable bg-surface will-change-transform">
        {children}
      </div>
    </section>
  );
}
