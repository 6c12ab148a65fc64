import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useNavigation } from '../navigation/NavigationContext';
import { CrewPlaceholder } from './CrewPlaceholder';
import { OpenConversation } from './OpenConversation';
import { WORK_PANES } from './places';

export function MainColumn({ bot }: { bot: BotWithSandbox | undefined }) {
  const { workView } = useNavigation();
  const WorkPane = workView && WORK_PANES[workView];
  if (WorkPane) return <WorkPane />;
  return bot ? <OpenConversation key={bot.id} bot={bot} /> : <CrewPlaceholder />;
}
