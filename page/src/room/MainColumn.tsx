import type { BotWithSandbox } from '@tovrane/shared/rest';
import { Kept } from '../kit/Kept';
import { useRoomNavigation } from '../navigation/NavigationContext';
import { OpenConversation } from './OpenConversation';
import { WORK_PANES } from './places';

export function MainColumn({ bot }: { bot: BotWithSandbox | undefined }) {
  const { workView } = useRoomNavigation();
  const WorkPane = workView && WORK_PANES[workView];
  return (
    <>
      <Kept isHidden={workView !== null}>
        <OpenConversation bot={bot} />
      </Kept>
      {WorkPane && <WorkPane />}
    </>
  );
}
