import { Tabs } from '@heroui/react';
import type { ComponentProps } from 'react';
import { useT } from '../text/translation';
import { WORK_VIEWS, type WorkView } from '../work/model/workView';

interface WorkNavProps {
  /** Null while the crew is shown. */
  active: WorkView | null;
  /** How many tasks wait for the person. */
  attentionCount?: number;
  onSelect(view: WorkView): void;
  onCrew(): void;
}

export function WorkNav({ active, attentionCount = 0, onSelect, onCrew }: WorkNavProps) {
  const t = useT();
  const choose = (key: string) => (key === 'crew' ? onCrew() : onSelect(key as WorkView));
  return (
    <nav aria-label={t('work.workNav.work')} className="min-w-0">
      <Tabs
        className="tovrane-room-nav window-no-drag"
        selectedKey={active ?? 'crew'}
        onSelectionChange={(key) => choose(String(key))}
      >
        <Tabs.ListContainer>
          <Tabs.List aria-label={t('work.workNav.pages')}>
            <Tabs.Tab id="crew" render={withoutPanel}>
              {t('work.workNav.crew')}
              <Tabs.Indicator />
            </Tabs.Tab>
            {WORK_VIEWS.map((view) => (
              <Tabs.Tab key={view} id={view} render={withoutPanel}>
                {t(`work.view.${view}`)}
                {view === 'tasks' && attentionCount > 0 && (
                  <AttentionBadge count={attentionCount} />
                )}
                <Tabs.Indicator />
              </Tabs.Tab>
            ))}
          </Tabs.List>
        </Tabs.ListContainer>
      </Tabs>
    </nav>
  );
}

/** The page that a tab leads to isn't a panel of these tabs, which would be named here. */
const withoutPanel: ComponentProps<typeof Tabs.Tab>['render'] = (props) => (
  <div
    {...(props as ComponentProps<'div'>)}
    aria-controls={undefined}
    // The page changes before a press gives the focus. Where the old page had it, it would get lost
    // in between, and the tab show a ring as if it was reached by key.
    onPointerDownCapture={({ currentTarget }) => currentTarget.focus()}
  />
);

function AttentionBadge({ count }: { count: number }) {
  const t = useT();
  return (
    <span
      role="img"
      aria-label={t('work.nav.attention', { count })}
      className="ms-1.5 min-w-4 rounded-full bg-accent px-1 text-center text-xs font-semibold text-accent-foreground tabular-nums"
    >
      {count > 99 ? '99+' : count}
    </span>
  );
}
