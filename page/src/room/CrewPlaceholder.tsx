import { FirstBotWelcome } from '../crew/FirstBotWelcome';
import { LoadFailure } from '../kit/LoadFailure';
import { Spinner } from '../kit/Spinner';
import { useCrew, useCrewHasArrived, useCrewRows, useCrewState } from '../live/CrewContext';
import { useRoomDialogs } from '../navigation/DialogsContext';
import { useT } from '../text/translation';

/** The main column while no bot is shown: none is there yet, or none could be fetched. */
export function CrewPlaceholder() {
  const t = useT();
  const { openCreateBot } = useRoomDialogs();
  const { reloadBots } = useCrew();
  const status = useCrewState((crew) => crew.botsStatus);
  const failure = useCrewState((crew) => crew.botsError);
  const hasArrived = useCrewHasArrived();
  const isEmpty = useCrewRows().length === 0;

  if (hasArrived && status !== 'error') {
    // One of them is about to be opened.
    if (!isEmpty) return null;
    return <FirstBotWelcome onCreateBot={() => openCreateBot()} />;
  }
  if (status === 'error') {
    return (
      <LoadFailure
        text={failure?.message ?? t('app.shell.couldNotReachTheOrchestrator')}
        data-bots-retry
        onRetry={reloadBots}
      />
    );
  }
  return (
    <p className="m-auto flex items-center gap-3 text-muted" role="status">
      <Spinner color="current" />
      {t('app.shell.connectingToTheOrchestrator')}
    </p>
  );
}
