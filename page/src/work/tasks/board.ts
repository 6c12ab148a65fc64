// Which cards of the board stand where.
import {
  compareRanks,
  RANK_MAX,
  ranksBetween,
  type TaskCard,
  type TaskStatus,
} from '@tovrane/shared/work';
import type { Translate } from '../../text/createTranslation';

export type Grouping = 'status' | 'bot' | 'project';

interface BoardGroup {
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

/**
 * Of a task that repeats, the board shows only the newest. That one is missing here if it was done
 * long ago or is filtered out: then the latest of the others stands for the series.
 */
export function newestOccurrences(cards: readonly TaskCard[]): TaskCard[] {
  const newest = new Map<string | null, TaskCard>();
  for (const card of cards) {
    const known = newest.get(card.seriesId);
    if (!known || isNewer(card, known)) newest.set(card.seriesId, card);
  }
  return cards.filter((card) => !card.series || newest.get(card.seriesId) === card);
}

const isNewer = (card: TaskCard, other: TaskCard): boolean =>
  card.series?.newest === other.series?.newest
    ? Number(card.occursAt) > Number(other.occursAt)
    : card.series?.newest === true;

/** Ranks are at most this long after a column got new ones: there is room for more again. */
const ROOMY_RANK = RANK_MAX - 8;

/**
 * The rank of a card that is dropped at a place of its column. The place counts the card itself
 * where it comes from the same column: so it lands behind a card that it was dragged down to,
 * and before any other. As many of its neighbours get new ranks as it takes to make room; the cards
 * before it keep theirs where only equal ranks are in the way.
 */
export function ranksForDrop(
  column: readonly TaskCard[],
  movedId: string,
  index: number,
): ReadonlyMap<string, string> {
  const others = column.filter(({ id }) => id !== movedId);
  const place = Math.min(Math.max(index, 0), others.length);
  const ids = others.map(({ id }) => id).toSpliced(place, 0, movedId);

  /** For the moved card and those around it, if there is room for them between the others. */
  function renewed(start: number, end: number, longest: number) {
    const [lower, upper] = [others[start - 1]?.rank ?? null, others[end]?.rank ?? null];
    if (!areInOrder(lower, upper)) return undefined;
    const ranks = ranksBetween(lower, upper, end + 1 - start);
    if (ranks.some(({ length }) => length > longest)) return undefined;
    return new Map(ranks.map((rank, position) => [ids[start + position]!, rank]));
  }

  const before = others[place - 1]?.rank ?? null;
  const next = others.findIndex(({ rank }, at) => at >= place && areInOrder(before, rank));
  const ranks = renewed(place, next === -1 ? others.length : next, RANK_MAX);
  if (ranks) return ranks;
  for (let reach = 1; ; reach *= 2) {
    const [start, end] = [Math.max(place - reach, 0), Math.min(place + reach, others.length)];
    const roomy = renewed(start, end, ROOMY_RANK);
    if (roomy) return roomy;
  }
}

/** Nothing lies between two cards of the same rank. */
const areInOrder = (before: string | null, after: string | null): boolean =>
  before === null || after === null || compareRanks(before, after) < 0;

type Press = Pick<KeyboardEvent, 'key' | 'altKey' | 'ctrlKey' | 'metaKey' | 'shiftKey'>;

/** How many columns a key moves a card, in reading direction; 0 for a key that means something else. */
export function columnStep(press: Press, isRightToLeft: boolean): -1 | 0 | 1 {
  if (!press.altKey || press.ctrlKey || press.metaKey || press.shiftKey) return 0;
  if (press.key !== 'ArrowLeft' && press.key !== 'ArrowRight') return 0;
  return (press.key === 'ArrowRight') === isRightToLeft ? -1 : 1;
}
