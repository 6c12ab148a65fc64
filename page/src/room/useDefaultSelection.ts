import { useEffect, useEffectEvent, useState } from 'react';
import { useExperience } from '../account/ExperienceContext';
import { useComposerDrafts } from '../chat/composerDrafts';
import { useCrewRows, useCrewState } from '../live/CrewContext';
import { useRoomNavigation } from '../navigation/NavigationContext';
import { defaultBotId } from './defaultBotId';

/** Keeps a bot selected, and settles for each whether the rail opens by itself. */
export function useDefaultSelection() {
  const { selectedId, isRestored, setSelectedId, setProfileBotId, settleRail } =
    useRoomNavigation();
  // Of the same moment as the rest: a bot that its parent hands on may be older than the list.
  const bot = useCrewState((crew) => crew.bots.find(({ id }) => id === selectedId));
  const rows = useCrewRows();
  const isLoaded = useCrewState((crew) => crew.botsStatus === 'ready');
  const { isAwaited, assistant } = useExperience() ?? {};

  // A hidden bot may be opened from a search hit or a mention, but no start returns to it, and
  // whoever hides the open one is done with it.
  const [listedId, setListedId] = useState<string>();
  if (bot && !bot.hiddenFromSidebar && bot.id !== listedId) setListedId(bot.id);
  const isSettled = bot && !(bot.hiddenFromSidebar && (isRestored || bot.id === listedId));
  const needsDefault = !isAwaited && isLoaded && rows.length > 0 && !isSettled;
  const isNewAccount = assistant?.isNewAccount === true;
  const { afterWriting } = useComposerDrafts();
  const selectDefault = useEffectEvent(() => {
    setProfileBotId(null);
    setSelectedId(defaultBotId(rows, isNewAccount));
  });
  // Once the hidden bot is gone for good, its field is too, and there is nothing left to wait for.
  const unsettled = needsDefault ? (bot?.id ?? 'gone') : undefined;
  useEffect(
    () => (unsettled ? afterWriting(() => selectDefault()) : undefined),
    [unsettled, afterWriting],
  );

  const computer = isAwaited ? undefined : bot && (bot.sandbox?.state ?? null);
  const isWelcoming = assistant?.onboarding.welcomeSeen === false;
  useEffect(() => {
    settleRail(selectedId, computer, isWelcoming);
  }, [settleRail, selectedId, computer, isWelcoming]);
}
