// Moved cards stand in their new place at once, whatever an older list says of them.
import type { TaskCard } from '@tovrane/shared/work';
import { createStore } from '../../store/store';

export type Place = Pick<TaskCard, 'status' | 'rank'>;

interface Move {
  /** Under way to the orchestrator. */
  wanted: Place | null;
  /** The orchestrator has taken it, as the `settled`th change. */
  kept: (Place & { settled: number }) | null;
}

type Moves = ReadonlyMap<string, Move>;

/** `send` rejects when the orchestrator refuses. */
export function createTaskMoves(
  send: (taskId: string, changes: Partial<Place>) => Promise<unknown>,
) {
  const moves = createStore<Moves>(new Map());
  const underWay = new Map<string, Promise<unknown>>();
  let settled = 0;

  const change = (taskId: string, changes: Partial<Move>) => {
    const move = moves.get().get(taskId) ?? { wanted: null, kept: null };
    moves.set(new Map(moves.get()).set(taskId, { ...move, ...changes }));
  };

  return {
    moves,

    /** A list that is asked for now knows of this many. */
    settledCount: () => settled,

    /** Rejects with the refusal. The card then is back where the orchestrator has it. */
    async move(taskId: string, place: Place, changes: Partial<Place> = place): Promise<void> {
      change(taskId, { wanted: place });
      // One after another: two moves of a card that overtook each other would leave it at the first.
      const earlier = underWay.get(taskId);
      const sent = earlier ? earlier.then(() => send(taskId, changes)) : send(taskId, changes);
      const isOver = sent.then(
        () => {},
        () => {},
      );
      underWay.set(taskId, isOver);
      const left = () => (moves.get().get(taskId)?.wanted === place ? { wanted: null } : {});
      try {
        await sent;
        settled += 1;
        change(taskId, { kept: { ...place, settled }, ...left() });
      } catch (refusal) {
        change(taskId, left());
        throw refusal;
      }
    },
  };
}

/** The cards of a list that knew of so many settled moves, each where it stands now. */
export function withMoves(
  cards: readonly TaskCard[],
  moves: Moves,
  settledCount: number,
): readonly TaskCard[] {
  if (moves.size === 0) return cards;
  return cards.map((card) => {
    const { wanted, kept } = moves.get(card.id) ?? { wanted: null, kept: null };
    const place = wanted ?? (kept && kept.settled > settledCount ? kept : null);
    return place ? { ...card, status: place.status, rank: place.rank } : card;
  });
}
