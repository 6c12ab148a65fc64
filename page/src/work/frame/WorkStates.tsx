/*
 * Decides what stands in the body of a view while it loads, after a failure and when there is
 * nothing to list. Until the view counts as loaded, only a failure with a way to retry can show;
 * from then on a failure goes above the content and leaves it in place. The notices for an empty
 * view and for no match share one layout, and the caller chooses between them.
 */
import { CloseButton } from '@heroui/react';
import { SearchX } from 'lucide-react';
import type { ComponentType, ReactNode } from 'react';
import { useSessionHasEnded } from '../../api/ApiClientContext';
import { EmptyState } from '../../kit/EmptyState';
import { FailureLine } from '../../kit/FailureLine';
import { LoadFailure } from '../../kit/LoadFailure';
import { RetryButton } from '../../kit/RetryButton';
import type { MessageKey } from '../../text/messages';
import { useT } from '../../text/translation';
import { WORK_VIEW_ICONS } from '../model/workIcons';
import type { WorkView } from '../model/workView';

/**
 * Keyed by WorkView, so a view added to that type does not compile until it has its texts here.
 */
const WORK_EMPTY_STATES: Record<WorkView, { title: MessageKey; body: MessageKey }> = {
  tasks: { title: 'work.workState.noTasksYet', body: 'work.workState.keepTrackOfWhatYou' },
  goals: { title: 'work.workState.noGoalsYet', body: 'work.workState.aGoalCollectsTheTasks' },
  deliverables: {
    title: 'work.workState.noDeliverablesYet',
    body: 'work.workState.everyFileABotAttaches',
  },
};

/** Stands where nothing has ever been, and says what would be there. */
export function WorkEmptyState({ view, action }: { view: WorkView; action?: ReactNode }) {
  const t = useT();
  return (
    <Notice
      Icon={WORK_VIEW_ICONS[view]}
      title={t(WORK_EMPTY_STATES[view].title)}
      body={t(WORK_EMPTY_STATES[view].body)}
      action={action}
    />
  );
}

/** Stands where the filters or the search leave nothing. */
export function WorkNoMatch({ query }: { query: string }) {
  // An empty query means that the filters alone left nothing. With a query its words are named,
  // even if filters are set too.
  const t = useT();
  return query ? (
    <Notice
      Icon={SearchX}
      title={t('work.nothingMatches', { query })}
      body={t('work.workPane.tryFewerOrOtherWords')}
    />
  ) : (
    <Notice
      Icon={SearchX}
      title={t('work.workPane.nothingMatchesTheseFilters')}
      body={t('work.workPane.changeOrResetTheFilters')}
    />
  );
}

/** What a view shows, once there is something, and what last went wrong with it. */
export function WorkBody({
  isLoaded,
  failure,
  onRetry,
  onDismissFailure,
  children,
}: {
  /**
   * While this is true, a failed reload does not take the children off the page.
   */
  isLoaded: boolean;
  failure: string | undefined;
  /** Asks again for what never came. */
  onRetry(): Promise<void>;
  /** For a failure that no later load puts right. */
  onDismissFailure?: () => void;
  children: ReactNode;
}) {
  const t = useT();
  // Told above all of it.
  const hasSessionEnded = useSessionHasEnded();
  const problem = hasSessionEnded ? undefined : failure;
  // With no failure to tell, this returns undefined and the body stays blank during a first load.
  if (!isLoaded) {
    return problem && <LoadFailure text={problem} onRetry={onRetry} />;
  }
  // A failure gets either a close button or a retry, never both. Its line sticks to the start
  // edge, so it stays in sight when wide content scrolls sideways.
  return (
    <>
      {problem && (
        <div className="sticky start-0 flex w-fit items-center gap-1 px-5 pb-2 *:mt-0">
          <FailureLine text={problem} />
          {onDismissFailure ? (
            <CloseButton aria-label={t('composer.dismiss')} onPress={onDismissFailure} />
          ) : (
            <RetryButton onRetry={onRetry} />
          )}
        </div>
      )}
      {children}
    </>
  );
}

interface NoticeProps {
  Icon: ComponentType;
  title: string;
  body: string;
  action?: ReactNode;
}

const Notice = ({ Icon, title, body, action }: NoticeProps) => (
  <EmptyState className="m-auto pb-16">
    <EmptyState.Header>
      <EmptyState.Media variant="icon">
        <Icon />
      </EmptyState.Media>
      <EmptyState.Title>{title}</EmptyState.Title>
      <EmptyState.Description>{body}</EmptyState.Description>
    </EmptyState.Header>
    {action && <EmptyState.Content>{action}</EmptyState.Content>}
  </EmptyState>
);
