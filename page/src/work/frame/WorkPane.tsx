import type { ReactNode } from 'react';
import { keepFocus } from '../../kit/keepFocus';
import { useT } from '../../text/translation';
import { workScopeLabel } from '../model/workScope';
import type { WorkView } from '../model/workView';
import { useWorkScope } from './useWorkScope';

interface WorkPaneProps {
  view: WorkView;
  /** What the person can do with the whole view, in its header. */
  actions: ReactNode;
  children: ReactNode;
}

/** The frame around each view of the work. Its body scrolls. */
export function WorkPane({ view, actions, children }: WorkPaneProps) {
  const t = useT();
  const { scope, projects } = useWorkScope();
  const title = t(`work.view.${view}`);
  return (
    <section
      ref={keepFocus}
      aria-label={title}
      data-work-view={view}
      className="@container flex min-h-0 flex-1 flex-col"
    >
      <header className="window-drag flex h-14 shrink-0 items-center gap-3 ps-5 pe-3">
        <h1 className="shrink-0 text-lg font-semibold">{title}</h1>
        <span className="min-w-0 flex-1 truncate text-sm text-muted" data-work-scope>
          {workScopeLabel(scope, projects, t)}
        </span>
        <div className="window-no-drag flex shrink-0 items-center gap-1.5">{actions}</div>
      </header>
      <div className="relative flex min-h-0 flex-1 flex-col overflow-auto">{children}</div>
    </section>
  );
}
