import type { BotWithSandbox } from '@tovrane/shared/rest';
import { ArrowLeft, PanelRightClose } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '../../kit/IconButton';
import { useCrewState } from '../../live/CrewContext';
import { useNavigation } from '../../navigation/NavigationContext';
import { useT } from '../../text/translation';
import { BotSettings } from './BotSettings';
import { MemoryView } from './MemoryView';

/** The selected bot, to be changed in place or asked what it remembers. */
export function BotProfilePane() {
  const { profileBotId } = useNavigation();
  const bot = useCrewState((crew) => crew.bots.find(({ id }) => id === profileBotId));
  return bot ? <BotProfile bot={bot} /> : null;
}

function BotProfile({ bot }: { bot: BotWithSandbox }) {
  const t = useT();
  const { setProfileBotId, toggleRail } = useNavigation();
  const [isMemoryOpen, setMemoryOpen] = useState(false);

  return (
    <aside
      aria-label={t('bots.botProfilePane.botProfile')}
      data-pane-rail-state="profile"
      className="tovrane-rail tovrane-profile-pane tovrane-bot-context"
    >
      <header className="tovrane-rail-header">
        <IconButton
          label={t(
            isMemoryOpen
              ? 'bots.botProfilePane.backToSettings'
              : 'bots.botProfilePane.backToDetails',
          )}
          className="window-no-drag -ms-2"
          onPress={() => (isMemoryOpen ? setMemoryOpen(false) : setProfileBotId(null))}
        >
          <ArrowLeft className="rtl:-scale-x-100" />
        </IconButton>
        <h2 className="tovrane-rail-section-title">
          {t(isMemoryOpen ? 'bots.botProfilePane.memory' : 'bots.botProfilePane.settings')}
        </h2>
        <IconButton
          label={t('bots.botProfilePane.collapsePanel')}
          className="window-no-drag"
          onPress={toggleRail}
        >
          <PanelRightClose className="rtl:-scale-x-100" />
        </IconButton>
      </header>
      {isMemoryOpen ? (
        <MemoryView botId={bot.id} botName={bot.name} />
      ) : (
        <BotSettings bot={bot} onOpenMemory={() => setMemoryOpen(true)} />
      )}
    </aside>
  );
}
