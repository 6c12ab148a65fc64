import { useLayoutEffect, useState, useSyncExternalStore, type RefObject } from 'react';
import { nearParts, type NearPart, type Stretch } from './nearParts';

/** Drawn beyond the visible part, so that nobody scrolls or tabs into a gap. */
const AHEAD_PX = 400;
/** Scrolled by as much, the next items are drawn. */
const STEP_PX = 300;

interface NearItemsOptions {
  /** In pixels, for as long as none has been seen. */
  usualHeight: number;
  /** Ids of items that are drawn wherever they stand: the one with the focus would lose it. */
  kept: readonly (string | null)[];
}

/**
 * What to draw of a list that may be very long: the items near the window's visible part, with gaps
 * for the others. The list must have exactly one child for each part, in their order.
 */
export function useNearItems<Item extends { id: string }>(
  list: RefObject<HTMLElement | null>,
  items: readonly Item[],
  { usualHeight, kept }: NearItemsOptions,
): NearPart<Item>[] {
  const [watch] = useState(() => new ListWatch(list, usualHeight));
  const near = useSyncExternalStore(followWindow, watch.near);
  const parts = nearParts(items, watch.heightOf, near, kept);
  useLayoutEffect(() => watch.measure(parts));
  return parts;
}

function followWindow(onMove: () => void): () => void {
  // Caught on its way down, since the scrolling of an area isn't told to those around it.
  const scrolling = { capture: true, passive: true };
  window.addEventListener('scroll', onMove, scrolling);
  window.addEventListener('resize', onMove);
  return () => {
    window.removeEventListener('scroll', onMove, scrolling);
    window.removeEventListener('resize', onMove);
  };
}

const NOTHING: Stretch = { top: 0, bottom: 0 };

/** Where a list stands in the window, and how high its items are. */
class ListWatch {
  readonly #list: RefObject<HTMLElement | null>;
  readonly #heights = new Map<string, number>();
  #usualHeight: number;
  #width = 0;
  #near: Stretch = { top: 0, bottom: window.innerHeight };

  constructor(list: RefObject<HTMLElement | null>, usualHeight: number) {
    this.#list = list;
    this.#usualHeight = usualHeight;
  }

  /** The same object until something else is near. */
  readonly near = (): Stretch => {
    const place = this.#list.current?.getBoundingClientRect();
    if (!place) return this.#near;
    const next = stretchNear(place);
    const { top, bottom } = this.#near;
    if (next.top !== top || next.bottom !== bottom) this.#near = next;
    return this.#near;
  };

  readonly heightOf = (id: string): number => this.#heights.get(id) ?? this.#usualHeight;

  measure(parts: readonly NearPart<{ id: string }>[]): void {
    const list = this.#list.current!;
    const { width } = list.getBoundingClientRect();
    // In another width, texts wrap otherwise.
    if (width !== this.#width) this.#heights.clear();
    this.#width = width;
    const isFirst = this.#heights.size === 0;
    for (const [position, { item }] of parts.entries()) {
      if (item) this.#heights.set(item.id, list.children[position]!.getBoundingClientRect().height);
    }
    // Only then: all that nobody has seen yet would move with it.
    if (isFirst && this.#heights.size > 0) {
      const sum = [...this.#heights.values()].reduce((sum, height) => sum + height, 0);
      this.#usualHeight = sum / this.#heights.size;
    }
  }
}

function stretchNear({ top, bottom }: DOMRect): Stretch {
  const end = window.innerHeight + AHEAD_PX;
  if (bottom < -AHEAD_PX || top > end) return NOTHING;
  return {
    top: Math.max(0, Math.floor((-AHEAD_PX - top) / STEP_PX) * STEP_PX),
    bottom: Math.ceil((end - top) / STEP_PX) * STEP_PX,
  };
}
