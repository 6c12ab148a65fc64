import type { BotWithSandbox } from '@tovrane/shared/rest';
import { dequal } from 'dequal';
import { useState } from 'react';
import type { AvatarSubject } from '../../avatar/BotAvatar';
import { useCrewState } from '../../live/CrewContext';
import type { CrewState } from '../../live/crewState';

/** A bot as the author of a message, or as somebody who is mentioned in one. */
export interface Peer extends AvatarSubject {
  id: string;
}

/** How a bot stays known that has been removed since. */
export const REMOVED_PEER = { id: undefined, avatarColor: '#8a8a8a' } as const;

/** Who wrote a message. */
export const peerIdentity = (
  fromBotId: string,
  peers: readonly Peer[],
): Peer | typeof REMOVED_PEER => peers.find(({ id }) => id === fromBotId) ?? REMOVED_PEER;

const toPeer = ({ id, name, avatarColor, avatarShape, avatarUrl }: BotWithSandbox): Peer => ({
  id,
  name,
  avatarColor,
  avatarShape,
  avatarUrl,
});

/** The same list for as long as nobody looks different: bots change their status all the time. */
function createPeerList() {
  let peers: readonly Peer[] = [];
  let bots: CrewState['bots'] | undefined;
  return (crew: CrewState): readonly Peer[] => {
    if (crew.bots === bots) return peers;
    bots = crew.bots;
    const current = bots.map(toPeer);
    if (!dequal(current, peers)) peers = current;
    return peers;
  };
}

export function usePeers(): readonly Peer[] {
  const [listPeers] = useState(createPeerList);
  return useCrewState(listPeers);
}
