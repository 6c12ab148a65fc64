import { useMemo, type ReactNode } from 'react';
import { usePartRenderers } from '../../messages/partRenderers';
import { partText, spokenTexts } from '../../messages/partText';
import { stopReasonText } from '../../messages/stopReasonText';
import { isPartVisible, splitBubbleParts, type PartEntry } from '../../messages/visibleRows';
import { BubbleFooter } from './BubbleFooter';
import { LongPeerText } from './LongPeerText';
import { MessageBubble } from './MessageBubble';
import { useSurroundings, type MessageAction } from './MessageContext';
import { MessagePart } from './MessagePart';
import { PeerAttribution } from './PeerAttribution';
import { peerIdentity } from './peers';
import { isLongPeerText } from '../../messages/peerText';
import type { TranscriptRowModel } from '../../messages/transcriptRow';

export interface TranscriptMessageProps {
  row: TranscriptRowModel;
  /** Somebody looks for it. */
  isFocused: boolean;
  /** The last that somebody looked for. It stays in full sight, whatever else is hidden. */
  isSought: boolean;
  /** Its voice note has just arrived. */
  autoplayVoice: boolean;
}

/** What the person, the bot or a teammate has said and done in one message. */
export function SpokenMessage({ row, isFocused, isSought, autoplayVoice }: TranscriptMessageProps) {
  const { peers, renderContext, openPeer, openTask, filedTask, act } = useSurroundings();
  const { isPartAlwaysShown, VoiceNote, Attachments } = usePartRenderers();

  const isUser = row.author === 'USER';
  const isSettled = !row.live;
  const peer = row.fromBotId === undefined ? null : peerIdentity(row.fromBotId, peers);
  const isFromPeer = peer !== null;
  const showWork = renderContext.showWork || isSought;
  const context = useMemo(
    () => ({
      ...renderContext,
      showWork,
      streaming: !isSettled,
      ...(isFromPeer && { onViewComputer: undefined }),
    }),
    [renderContext, showWork, isSettled, isFromPeer],
  );

  const entries = splitBubbleParts(row.parts).filter((entry) =>
    isPartVisible(entry, showWork, isPartAlwaysShown),
  );
  const said = entries.filter(({ kind }) => kind === 'bubble');
  const text = said.map(({ part }) => partText(part)).join('\n\n');
  const voiceNotes = row.attachments?.filter(({ kind }) => kind === 'VOICE_NOTE') ?? [];
  const files = row.attachments?.filter(({ kind }) => kind !== 'VOICE_NOTE') ?? [];
  const isSpoken = voiceNotes.length > 0;
  const isCollapsible = isFromPeer && isSettled && !isSpoken && isLongPeerText(text);
  const stopNote = stopReasonText(row.stopReason);

  const onBotMention = (botId: string) => openPeer(botId, row);
  const footer = {
    isUser,
    timeLabel: row.timeLabel,
    title: `${row.dateLabel} ${row.timeLabel}`,
    onAction: isSettled
      ? (action: MessageAction) =>
          act(action, { id: row.id, content: spokenTexts(row.parts).join('\n') })
      : undefined,
  };
  const bubble = {
    ...footer,
    peerColor: peer?.avatarColor ?? null,
  };
  const draw = ({ key, part }: PartEntry) => (
    <MessagePart key={key} part={part} context={context} onBotMention={onBotMention} />
  );
  const drawAside = (entry: PartEntry) => (
    <AsidePartSlot key={entry.key}>{draw(entry)}</AsidePartSlot>
  );

  return (
    <article data-message={row.id} className="tovrane-message">
      {peer && (
        <PeerAttribution
          peer={peer}
          timeLabel={isCollapsible ? row.timeLabel : null}
          onOpen={onBotMention}
        />
      )}
      {isCollapsible ? (
        <>
          <MessageBubble {...bubble} text={text}>
            <LongPeerText text={text} isFocused={isFocused}>
              {said.map(draw)}
            </LongPeerText>
          </MessageBubble>
          {entries.filter(({ kind }) => kind === 'aside').map(drawAside)}
        </>
      ) : (
        entries.map((entry) => {
          if (entry.kind === 'aside') return drawAside(entry);
          if (isSpoken) return null;
          return (
            <MessageBubble key={entry.key} {...bubble} text={partText(entry.part)}>
              {draw(entry)}
            </MessageBubble>
          );
        })
      )}
      {voiceNotes.map((attachment) => (
        <div
          key={attachment.id}
          data-message-voice={isUser ? 'user' : 'bot'}
          className={`tovrane-bubble-wrap ${isUser ? 'ms-auto' : 'me-auto'}`}
        >
          <VoiceNote
            attachment={attachment}
            align={isUser ? 'end' : 'start'}
            autoplay={autoplayVoice && !isUser}
          />
          <BubbleFooter {...footer} text={text} showTranscript />
        </div>
      ))}
      {files.length > 0 && (
        <div
          data-message-attachments={isUser ? 'user' : 'bot'}
          className={isUser ? 'items-end' : 'items-start'}
        >
          <Attachments attachments={files} filedTask={filedTask} onOpenTask={openTask} />
        </div>
      )}
      {stopNote && <StopReasonNote text={stopNote} />}
    </article>
  );
}

/** What a bot made or did stands beside what it says. */
const AsidePartSlot = ({ children }: { children: ReactNode }) => (
  <div className="tovrane-aside">{children}</div>
);

const StopReasonNote = ({ text }: { text: string }) => (
  <p data-incomplete-reason className="text-sm text-muted italic">
    {text}
  </p>
);
