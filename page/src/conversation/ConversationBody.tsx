/*
 * Draws a bot's transcript as a scrolling column and keeps the scroll logic up to date. Messages
 * from the conversation state are filtered to the visible rows, placed and divided into sections,
 * which are drawn between the opening and the tail. A message that is looked for has a say in both
 * the filtering and which sections are marked as needed. The scroll object belongs to the parent:
 * this component attaches the scrolling element to it, tells it the current state after rendering,
 * and passes on its handlers.
 */
import { ScrollShadow } from '@heroui/react';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { ArrowDown } from 'lucide-react';
import { useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useConversation, useConversationState } from '../chat/ConversationContext';
import { IconButton } from '../kit/IconButton';
import { usePartRenderers } from '../messages/partRenderers';
import { visibleRows } from '../messages/visibleRows';
import { useRoomNavigation } from '../navigation/NavigationContext';
import { useShowBotWork } from '../preferences/showBotWork';
import { useStore } from '../store/store';
import { useT } from '../text/translation';
import { ConversationTail } from './ConversationTail';
import { createRowSections } from './createRowSections';
import { EmptyConversation } from './EmptyConversation';
import { OlderHistoryStatus } from './OlderHistoryStatus';
import { placeRows } from './placeRows';
import type { TranscriptScroll } from './scroll/createTranscriptScroll';
import { TranscriptLoading } from './TranscriptLoading';
import { TranscriptSection } from './TranscriptSection';
import { useShownActivity } from './useShownActivity';
import { useWelcome } from './welcome/useWelcome';
import { WelcomeOpening } from './welcome/WelcomeOpening';

/** Sections on either side of a message that was looked for, so that it stands still in the middle. */
const AROUND_FOCUS = 2;

interface ConversationBodyProps {
  bot: BotWithSandbox;
  scroll: TranscriptScroll;
}

/** The messages, and what follows the last of them. */
export function ConversationBody({ bot, scroll }: ConversationBodyProps) {
  const t = useT();
  const { loadOlder } = useConversation();
  const { clearFocus } = useRoomNavigation();
  const { isPartAlwaysShown, PendingVoiceNotes } = usePartRenderers();
  const showWork = useShowBotWork();
  // Without a welcome the hook gives nothing, which counts as not welcoming.
  const isWelcoming = useWelcome(bot)?.isWelcoming ?? false;
  const isWorking = useShownActivity(bot.id) !== null;

  const rows = useConversationState((state) => state.messages);
  const historyLoaded = useConversationState((state) => state.historyLoaded);
  const hasOlderMessages = useConversationState((state) => state.hasOlderMessages);
  const loadingOlder = useConversationState((state) => state.loadingOlder);
  const olderHistoryError = useConversationState((state) => state.olderHistoryError);
  const hasError = useConversationState((state) => state.error !== null);
  const hasApprovals = useConversationState((state) => state.approvals.length > 0);
  const spokenReplyId = useConversationState((state) => state.spokenReplyId);
  const focusId = useConversationState((state) => state.resolvedFocusMessageId);
  // Still names the message after focusId has gone back to null, so the rows below are still
  // worked out with it in mind.
  const soughtId = useLastSought(focusId);

  // Made once and kept while this is mounted. A new function on each render would make the memo
  // below work out all sections again.
  const [divide] = useState(createRowSections);
  const sections = useMemo(() => {
    const shown = visibleRows(rows, { showWork, isPartAlwaysShown, soughtId });
    return divide(placeRows(shown, showWork, isPartAlwaysShown));
  }, [divide, rows, showWork, isPartAlwaysShown, soughtId]);
  // Is -1 when nothing is focused, and also when the focused message is in none of the sections,
  // so the check for >= 0 below covers both.
  const focused = sections.findIndex(({ rows: drawn }) =>
    drawn.some(({ row }) => row.id === focusId),
  );
  // The last section is needed in any case. With ten sections and the focus at index 4, those at 2
  // to 6 and at 9 are needed; without a focus only the one at 9.
  const isNeeded = (index: number) =>
    index === sections.length - 1 || (focused >= 0 && Math.abs(index - focused) <= AROUND_FOCUS);

  const area = useRef<HTMLDivElement>(null);
  const showJumpButton = useStore(scroll.showJumpButton);
  // Runs before the browser paints, and again only for another scroll object; what attach returns
  // serves as the cleanup. It has to stand above the update, since effects run in the order they
  // are written and the first update should find the element attached.
  useLayoutEffect(() => scroll.attach(area.current!), [scroll]);
  // With no dependency list this runs after each render, when the new rows are in the DOM but not
  // yet painted, so a position can still be corrected without a visible jump.
  useLayoutEffect(() =>
    scroll.update({
      rows,
      historyLoaded,
      hasOlderMessages,
      loadingOlder,
      olderHistoryError,
      showWork,
      focusId,
      loadOlder,
      onFocused: clearFocus,
    }),
  );

  // A bot at work or an open question already shows something in the tail, and a history still on
  // its way may yet bring messages, so none of these counts as empty.
  const isEmpty = historyLoaded && rows.length === 0 && !isWorking && !hasApprovals;
  // Asks for at least one message, so it never holds together with isEmpty. While older messages
  // remain to be fetched, the opening would stand above the middle of the conversation and not its
  // start.
  const isAtBeginning = historyLoaded && rows.length > 0 && !hasOlderMessages;
  return (
    <div className="relative flex min-h-0 flex-1 flex-col">
      <OlderHistoryStatus
        isLoading={loadingOlder}
        error={olderHistoryError}
        onRetry={scroll.requestOlder}
      />
      <ScrollShadow
        ref={area}
        size={18}
        offset={8}
        data-transcript-scroll
        className="min-h-0 flex-1 overflow-x-hidden overscroll-contain [scrollbar-gutter:stable_both-edges]"
        onScroll={scroll.handleScroll}
        onScrollEnd={scroll.handleScrollEnd}
      >
        <div data-transcript-content className="tovrane-transcript">
          {/* The cards in it have headings of the next level. */}
          <h2 className="sr-only">{t('transcript.label')}</h2>
          {!historyLoaded && <TranscriptLoading />}
          {isWelcoming && (isEmpty || isAtBeginning) && <WelcomeOpening bot={bot} />}
          {/* A history that could not load must not look like one that was lost. */}
          {isEmpty && !isWelcoming && !hasError && <EmptyConversation bot={bot} />}
          {sections.map((section, index) => (
            <TranscriptSection
              key={section.id}
              section={section}
              isNeeded={isNeeded(index)}
              focusId={focusId}
              soughtId={soughtId}
              spokenReplyId={spokenReplyId}
            />
          ))}
          <PendingVoiceNotes botId={bot.id} />
          <ConversationTail bot={bot} />
        </div>
      </ScrollShadow>
      {showJumpButton && <JumpToLatestButton onPress={scroll.jumpToBottom} />}
    </div>
  );
}

function JumpToLatestButton({ onPress }: { onPress(): void }) {
  const t = useT();
  return (
    <IconButton
      label={t('transcript.jump')}
      placement="top"
      variant="secondary"
      data-transcript-jump
      onPress={onPress}
      // At the start of the column, where it never covers the buttons that answer a question.
      className="absolute start-[max(0.75rem,calc(50%-26rem))] bottom-3 z-10 rounded-full bg-overlay shadow-overlay"
    >
      <ArrowDown aria-hidden />
    </IconButton>
  );
}

/** A message that was looked for stays where it was found. */
function useLastSought(focusId: string | null): string | null {
  // Starts with the focus of the first render, so a conversation opened at a message remembers it
  // from the beginning.
  const [soughtId, setSoughtId] = useState(focusId);
  // React allows a component to set its own state while rendering and then renders it again before
  // its children. The comparison with soughtId ends this after one round.
  if (focusId !== null && focusId !== soughtId) setSoughtId(focusId);
  // A focus on m7 gives m7, and so does the null that follows it, until m9 is focused and takes
  // its place.
  return focusId ?? soughtId;
}
