// Moved cards stand in their new place at once, whatever an older list says of them.
import type { TaskCard } from '@tovrane/shared/work';
import { createStore } from '../../store/store';

export type Place = Pick<TaskCard, 'status' | 'rank'>;

interface Move {
  /** Under way to the orchestrator. */
  wanted: Place | null;
  /** As the orchestrator has taken it. */
  taken: TaskCard | null;
}

type Moves = ReadonlyMap<string, Move>;

/** `send` rejects when the orchestrator refuses. */
export function createTaskMoves(
  send: (taskId: string, changes: Partial<Place>) => Promise<TaskCard>,
) {
  const moves = createStore<Moves>(new Map());
  const underWay = new Map<string, Promise<unknown>>();

  const change = (taskId: string, changes: Partial<Move>) => {
    const move = moves.get().get(taskId) ?? { wanted: null, taken: null };
    moves.set(new Map(moves.get()).set(taskId, { ...move, ...changes }));
  };

  return {
    moves,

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
        change(taskId, { taken: await sent, ...left() });
      } catch (refusal) {
        change(taskId, left());
        throw refusal;
      }
    },
  };
}

/** The cards of a list, each where it stands now. */
export function withMoves(cards: readonly TaskCard[], moves: Moves): readonly TaskCard[] {
  if (moves.size === 0) return cards;
  return cards.map((card) => {
    const { wanted, taken } = moves.get(card.id) ?? { wanted: null, taken: null };
    const place = wanted ?? (taken && taken.updatedAt > card.updatedAt ? taken : null);
    return place ? { ...card, status: place.status, rank: place.rank } : card;
  });
}
