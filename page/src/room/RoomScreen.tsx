import { useRef, useState, type ReactNode } from 'react';
import { ExperienceProvider } from '../account/ExperienceContext';
import { SessionContext, type Session } from '../account/SessionContext';
import { useReportSessionEnd } from '../account/useReportSessionEnd';
import { ApiClient } from '../api/ApiClient';
import { ApiClientContext } from '../api/ApiClientContext';
import { useBotAccent } from '../avatar/useBotAccent';
import { readToken } from '../bridge/bridgeClients';
import { ChatProvider } from '../chat/ChatProvider';
import { CrewDock } from '../crew/CrewDock';
import { useCrewOrder } from '../crew/useCrewOrder';
import { Kept } from '../kit/Kept';
import { CrewProvider, useCrewState } from '../live/CrewContext';
import { CrewReportProvider } from '../navigation/CrewReport';
import { DialogsProvider, useRoomDialogs } from '../navigation/DialogsContext';
import { NavigationProvider, useRoomNavigation } from '../navigation/NavigationContext';
import { useOpenConversation } from '../navigation/useOpenConversation';
import { WorkProjectsProvider } from '../navigation/WorkProjects';
import { useT } from '../text/translation';
import { VoiceProvider } from '../voice/VoiceProvider';
import { DetailsRail } from './DetailsRail';
import { MainColumn } from './MainColumn';
import { SIDEBAR_WIDTH_BOUNDS } from './paneLayout';
import { PaneSash } from './PaneSash';
import { DIALOGS } from './places';
import { useCrewShortcuts } from './roomShortcuts';
import { RoomTopBar } from './RoomTopBar';
import { UpdateNotice } from './UpdateNotice';
import { useDefaultSelection } from './useDefaultSelection';
import { usePaneLayout } from './usePaneLayout';
import './room.css';

/** What a signed-in person has before them. */
export function RoomScreen({ session }: { session: Session }) {
  const [client] = useState(() => new ApiClient({ credentialsProvider: readToken }));
  return (
    <ApiClientContext value={client}>
      <SessionContext value={session}>
        <NavigationProvider>
          <LiveCrew>
            <ExperienceProvider>
              <DialogsProvider>
                <CrewReportProvider>
                  <VoiceProvider>
                    <Room />
                  </VoiceProvider>
                </CrewReportProvider>
              </DialogsProvider>
            </ExperienceProvider>
          </LiveCrew>
        </NavigationProvider>
      </SessionContext>
    </ApiClientContext>
  );
}

function LiveCrew({ children }: { children: ReactNode }) {
  const { selectedId, workView } = useRoomNavigation();
  return (
    <CrewProvider viewedId={workView ? null : selectedId}>
      <WorkProjectsProvider>
        <ChatProvider>{children}</ChatProvider>
      </WorkProjectsProvider>
    </CrewProvider>
  );
}

function Room() {
  const t = useT();
  const { selectedId, workView, workDetailOpen } = useRoomNavigation();
  const bot = useCrewState((crew) => crew.bots.find(({ id }) => id === selectedId));
  const hasBots = useCrewState((crew) => crew.bots.length > 0);
  const shell = useRef<HTMLDivElement>(null);
  const { sidebarWidth, railWidth, resizeSidebar, resizeRail } = usePaneLayout(shell);

  useBotAccent(bot?.avatarColor);
  useReportSessionEnd();

  return (
    <div
      className="tovrane-room"
      data-room-view={workView ? 'work' : 'crew'}
      data-room-empty={!bot || undefined}
    >
      <CrewSelection />
      <RoomTopBar />
      <UpdateNotice />
      <div ref={shell} className="tovrane-room-panels" data-pane-shell>
        <Kept isHidden={workView !== null}>
          <div data-pane="sidebar" className="tovrane-pane" style={{ width: sidebarWidth }}>
            <CrewDock width={sidebarWidth} />
          </div>
          <PaneSash
            side="start"
            value={sidebarWidth}
            min={SIDEBAR_WIDTH_BOUNDS.min}
            max={SIDEBAR_WIDTH_BOUNDS.max}
            onResize={resizeSidebar}
            label={t('app.shell.resizeSidebar')}
          />
        </Kept>
        <main className="tovrane-main">
          <MainColumn bot={bot} />
        </main>
        {(workView ? workDetailOpen : hasBots) && (
          <DetailsRail bot={bot} width={railWidth} onResize={resizeRail} />
        )}
      </div>
      <RoomDialogsHost />
    </div>
  );
}

const RoomDialogsHost = () => DIALOGS.map((Dialog, index) => <Dialog key={index} />);

/** Apart from the room, which would be drawn again with every word that any bot says. */
function CrewSelection() {
  const { focusSearch, openCreateBot } = useRoomDialogs();
  useDefaultSelection();
  useCrewShortcuts({
    botIds: useCrewOrder(),
    onSelectBot: useOpenConversation(),
    onFocusSearch: focusSearch,
    onNewBot: openCreateBot,
  });
  return null;
}
