import { Component, type ReactNode } from 'react';
import { cardElements, showCard } from './TaskCard';

interface CardMotionProps {
  /** Another list means that cards may stand elsewhere. */
  cards: readonly unknown[];
  /** The card that the person has just moved. Put down by hand, it is there already. */
  moved: { current: { id: string; isByHand: boolean } | null };
  children: ReactNode;
}

type Places = Map<string, DOMRect>;

/** Beyond that it isn't a move to follow, but another board. */
const MOST_MOVING = 60;

/**
 * Lets cards glide to their new places, whoever moved them. A class, since only one is told before the
 * page changes.
 */
export class CardMotion extends Component<CardMotionProps> {
  #board: HTMLDivElement | null = null;

  override getSnapshotBeforeUpdate(previous: CardMotionProps): Places | null {
    if (previous.cards === this.props.cards) return null;
    return new Map([...this.#cards()].map(([id, card]) => [id, card.getBoundingClientRect()]));
  }

  override componentDidUpdate(_props: unknown, _state: unknown, before: Places | null) {
    if (!before) return;
    const cards = this.#cards();
    const { moved } = this.props;
    if (moved.current) showCard(moved.current.id);
    this.#glide(before, cards);
    moved.current = null;
  }

  #cards(): Map<string, HTMLElement> {
    return this.#board ? cardElements(this.#board) : new Map();
  }

  #glide(places: Places, cards: Map<string, HTMLElement>) {
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;
    const putDown = this.props.moved.current?.isByHand && this.props.moved.current.id;
    const moved = [...cards].flatMap(([id, card]) => {
      const from = places.get(id);
      if (!from || id === putDown) return [];
      const to = card.getBoundingClientRect();
      const [x, y] = [from.x - to.x, from.y - to.y];
      return x === 0 && y === 0 ? [] : { card, translate: `${x}px ${y}px` };
    });
    if (moved.length > MOST_MOVING) return;
    for (const { card, translate } of moved) {
      card.animate([{ translate }, { translate: '0 0' }], {
        duration: 220,
        easing: 'cubic-bezier(0.2, 0.8, 0.2, 1)',
      });
    }
  }

  override render() {
    return (
      <div ref={(board) => void (this.#board = board)} className="tovrane-board">
        {this.props.children}
      </div>
    );
  }
}
