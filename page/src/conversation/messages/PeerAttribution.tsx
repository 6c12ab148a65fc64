import type { CSSProperties } from 'react';
import { botAccentPalette } from '../../avatar/botAccentPalette';
import { BotAvatar } from '../../avatar/BotAvatar';
import { useT } from '../../text/translation';
import type { Peer, REMOVED_PEER } from './peers';

interface PeerAttributionProps {
  peer: Peer | typeof REMOVED_PEER;
  timeLabel: string | null;
  onOpen(botId: string): void;
}

/** Which teammate speaks, and the way to their own conversation. */
export function PeerAttribution({ peer, timeLabel, onOpen }: PeerAttributionProps) {
  const t = useT();
  const isKnown = peer.id !== undefined;
  const name = isKnown ? peer.name : t('transcript.removedBot');
  const author = (
    <>
      <span data-interbot-mascot>
        <BotAvatar bot={{ ...peer, name }} />
      </span>
      <span>
        {isKnown && <span className="text-muted">{t('transcript.fromPeerPrefix')} </span>}
        <span className="tovrane-peer-name">{name}</span>
      </span>
    </>
  );
  return (
    <div className="mb-1 flex items-center gap-2 text-sm" style={isKnown ? inkOf(peer) : undefined}>
      {isKnown ? (
        <button
          type="button"
          data-interbot-attribution={peer.id}
          title={t('mention.open', { name })}
          onClick={() => onOpen(peer.id)}
          className="-ms-1 flex items-center gap-1.5 rounded-md px-1 py-0.5 text-start wrap-anywhere transition-colors hover:bg-default"
        >
          {author}
        </button>
      ) : (
        <span className="flex items-center gap-1.5 text-muted">{author}</span>
      )}
      {timeLabel && <span className="text-xs text-muted tabular-nums">{timeLabel}</span>}
    </div>
  );
}

function inkOf({ avatarColor }: Peer) {
  const palette = botAccentPalette(avatarColor);
  return {
    '--peer-ink-light': palette['--bot-accent-ink-light'],
    '--peer-ink-dark': palette['--bot-accent-ink-dark'],
  } as CSSProperties;
}
