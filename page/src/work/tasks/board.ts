// Which cards of the board stand where.
import { compareRanks, rankBetween, type TaskCard, type TaskStatus } from '@tovrane/shared/work';
import type { Translate } from '../../text/createTranslation';

export type Grouping = 'status' | 'bot' | 'project';

export interface BoardGroup {
  key: string;
  /** Empty for the only group of a board that isn't grouped. */
  label: string;
  cards: readonly TaskCard[];
}

/** One board for each bot or project, by name, and a last one for what has none. */
export function boardGroups(
  cards: readonly TaskCard[],
  grouping: Grouping,
  nameOf: (id: string) => string | undefined,
  t: Translate,
): BoardGroup[] {
  if (grouping === 'status') return [{ key: 'all', label: '', cards }];
  const ownerOf = (card: TaskCard) => (grouping === 'bot' ? card.assigneeBotId : card.projectId);
  const cardsOf = (owner: string | null) => cards.filter((card) => ownerOf(card) === owner);
  const groups = [...new Set(cards.map(ownerOf))]
    .filter((id) => id !== null)
    .map((id) => ({
      key: id,
      label: nameOf(id) ?? t('work.boardState.unknown'),
      cards: cardsOf(id),
    }))
    .toSorted((a, b) => a.label.localeCompare(b.label));
  const unowned = cardsOf(null);
  if (unowned.length === 0) return groups;
  const label = t(grouping === 'bot' ? 'work.boardState.unassigned' : 'work.boardState.noProject');
  return [...groups, { key: 'none', label, cards: unowned }];
}

export const columnCards = (cards: readonly TaskCard[], status: TaskStatus): TaskCard[] =>
  cards
    .filter((card) => card.status === status)
    .toSorted(
      (a, b) => compareRanks(a.rank, b.rank) || a.createdAt.getTime() - b.createdAt.getTime(),
    );

/** Of a task that repeats, the board shows only the latest. */
export const newestOccurrences = (cards: readonly TaskCard[]): TaskCard[] =>
  cards.filter(({ series }) => series?.newest ?? true);

/**
 * The rank of a card that is dropped at a place of its column. The place counts the card itself
 * where it comes from the same column: so it lands behind a card that it was dragged down to,
 * and before any other.
 */
export function rankForDrop(column: readonly TaskCard[], movedId: string, index: number): string {
  const others = column.filter(({ id }) => id !== movedId);
  const place = Math.min(Math.max(index, 0), others.length);
  const before = others[place - 1]?.rank ?? null;
  const after = others[place]?.rank ?? null;
  // Nothing lies between two cards of the same rank.
  const isOrdered = before === null || after === null || compareRanks(before, after) < 0;
  return rankBetween(before, isOrdered ? after : null);
}

type Press = Pick<KeyboardEvent, 'key' | 'altKey' | 'ctrlKey' | 'metaKey' | 'shiftKey'>;

/** How many columns a key moves a card, in reading direction; 0 for a key that means something else. */
export function columnStep(press: Press, isRightToLeft: boolean): -1 | 0 | 1 {
  if (!press.altKey || press.ctrlKey || press.metaKey || press.shiftKey) return 0;
  if (press.key !== 'ArrowLeft' && press.key !== 'ArrowRight') return 0;
  return (press.key === 'ArrowRight') === isRightToLeft ? -1 : 1;
}
