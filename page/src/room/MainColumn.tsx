import type { BotWithSandbox } from '@tovrane/shared/rest';
import { PartRenderersContext } from '../messages/partRenderers';
import { useNavigation } from '../navigation/NavigationContext';
import { useT } from '../text/translation';
import { CrewPlaceholder } from './CrewPlaceholder';
import { CONVERSATION as Conversation, PART_RENDERERS, WORK_PANES } from './places';
import { RoomNotice } from './RoomNotice';

export function MainColumn({ bot }: { bot: BotWithSandbox | undefined }) {
  const t = useT();
  const { workView } = useNavigation();
  const WorkPane = workView && WORK_PANES[workView];
  if (WorkPane) return <WorkPane />;
  if (!bot) return <CrewPlaceholder />;
  if (!bot.thread) {
    return (
      <RoomNotice
        title={t('app.shell.thisConversationCannotBeOpened')}
        body={t('app.shell.thisBotHasNoConversation')}
      />
    );
  }
  return (
    <PartRenderersContext value={PART_RENDERERS}>
      <Conversation key={bot.id} bot={bot} />
    </PartRenderersContext>
  );
}
