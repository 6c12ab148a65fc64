import type { BotWithSandbox } from '@tovrane/shared/rest';
import { lazy, Suspense } from 'react';
import { TranscriptLoading } from '../conversation/TranscriptLoading';
import { FaultBoundary } from '../kit/FaultBoundary';
import { Kept } from '../kit/Kept';
import { useNavigation } from '../navigation/NavigationContext';
import { CrewPlaceholder } from './CrewPlaceholder';
import { WORK_PANES } from './places';

// The crew is there at once; what a conversation is drawn with arrives beside its history.
const loadConversation = () => import('./OpenConversation');
const OpenConversation = lazy(async () => ({
  default: (await loadConversation()).OpenConversation,
}));
loadConversation().catch(() => {});

export function MainColumn({ bot }: { bot: BotWithSandbox | undefined }) {
  const { workView } = useNavigation();
  const WorkPane = workView && WORK_PANES[workView];
  return (
    <>
      <Kept isHidden={workView !== null}>
        {bot ? (
          <FaultBoundary key={bot.id}>
            <Suspense fallback={<TranscriptLoading />}>
              <OpenConversation bot={bot} />
            </Suspense>
          </FaultBoundary>
        ) : (
          <CrewPlaceholder />
        )}
      </Kept>
      {WorkPane && <WorkPane />}
    </>
  );
}
