import {
  useEffect,
  useLayoutEffect,
  useReducer,
  useState,
  useSyncExternalStore,
  type RefObject,
} from 'react';
import { nearParts, type NearPart, type Stretch } from './nearParts';

/** Drawn beyond the visible part, so that nobody scrolls or tabs into a gap. */
const AHEAD_PX = 400;
/** Scrolled by as much, the next items are drawn. */
const STEP_PX = 400;

interface NearItemsOptions {
  /** In pixels, for as long as none has been seen. */
  usualHeight: number;
  /** Ids of items that are drawn wherever they stand: the one with the focus would lose it. */
  alwaysDrawn: readonly (string | null)[];
}

/**
 * What to draw of a list that may be very long: the items near the window's visible part, with gaps
 * for the others. The list must have exactly one child for each part, in their order, and those of
 * the gaps their height: lists beside it are measured before it's put right here, and a shorter one
 * would scroll back. Not for texts: nobody could select what lies in a gap.
 */
export function useNearItems<Item extends { id: string }>(
  list: RefObject<HTMLElement | null>,
  items: readonly Item[],
  { usualHeight, alwaysDrawn }: NearItemsOptions,
): NearPart<Item>[] {
  const [watch] = useState(() => new ListWatch(list, usualHeight));
  const near = useSyncExternalStore(followWindow, watch.near);
  const parts = watch.partsOf(items, near, alwaysDrawn);
  useLayoutEffect(() => watch.settle(items, parts));

  // What stands above the list may have become shorter: it has moved, and nobody has scrolled.
  const [, drawAgain] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (watch.near() !== near) drawAgain();
  });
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

/** So little that nobody sees it in what scrolls. */
const UNSEEN_PX = 16;

/** Where a list stands in the window, and how high its items are. */
class ListWatch {
  readonly #list: RefObject<HTMLElement | null>;
  readonly #heights = new Map<string, number>();
  #usualHeight: number;
  #width = 0;
  #near: Stretch = { top: 0, bottom: window.innerHeight };
  /** By how much what is near stands lower than the known heights say. */
  #shift = 0;
  #items: readonly unknown[] = [];
  #tops = new Map<string, number>();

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

  partsOf<Item extends { id: string }>(
    items: readonly Item[],
    { top, bottom }: Stretch,
    alwaysDrawn: readonly (string | null)[],
  ): NearPart<Item>[] {
    const near = { top: top - this.#shift, bottom: bottom - this.#shift };
    return nearParts(items, this.#heightOf, near, alwaysDrawn);
  }

  /** Gives the gaps their heights, and learns those of the items. */
  settle(items: readonly unknown[], parts: readonly NearPart<{ id: string }>[]): void {
    const list = this.#list.current!;
    const children = [...list.children] as HTMLElement[];
    const above = this.#gapAbove(parts);
    if (above === -1) this.#shift = 0;
    const setGap = (position: number, height: number) =>
      (children[position]!.style.height = `${Math.max(0, height)}px`);
    for (const [position, { item, height }] of parts.entries()) {
      if (!item) setGap(position, height + (position === above ? this.#shift : 0));
    }

    const { width, top: start } = list.getBoundingClientRect();
    const isSame = items === this.#items && width === this.#width;
    // In another width, texts wrap otherwise.
    if (width !== this.#width) this.#heights.clear();
    const isFirst = this.#heights.size === 0;
    const tops = new Map<string, number>();
    let moved: number | undefined;
    for (const [position, { item }] of parts.entries()) {
      if (!item) continue;
      const { top, bottom, height } = children[position]!.getBoundingClientRect();
      this.#heights.set(item.id, height);
      tops.set(item.id, top - start);
      const before = this.#tops.get(item.id);
      if (position > above && bottom > 0 && before !== undefined) moved ??= top - start - before;
    }
    // Items above were seen for the first time, and are not as high as thought: what the person is
    // looking at stays, and is put right little by little.
    if (above !== -1 && isSame && moved) {
      const shift = this.#shift - moved;
      const unseen = Math.sign(shift) * Math.min(Math.abs(shift), UNSEEN_PX);
      const change = shift - unseen - this.#shift;
      this.#shift += change;
      setGap(above, parts[above]!.height! + this.#shift);
      for (const [id, top] of tops) tops.set(id, top + change);
    }
    this.#items = items;
    this.#width = width;
    this.#tops = tops;
    // Only then: all that nobody has seen yet would move with it.
    if (isFirst && this.#heights.size > 0) {
      const sum = [...this.#heights.values()].reduce((sum, height) => sum + height, 0);
      this.#usualHeight = sum / this.#heights.size;
      // All stands elsewhere from now on, which is no move to make up for: it's drawn again at once.
      this.#shift = 0;
      this.#tops.clear();
      this.#near = { ...this.#near };
    }
  }

  readonly #heightOf = (id: string): number => this.#heights.get(id) ?? this.#usualHeight;

  /** The position of the gap that ends where the near items begin, or -1. */
  #gapAbove(parts: readonly NearPart<{ id: string }>[]): number {
    let found = -1;
    let start = 0;
    for (const [position, { item, height }] of parts.entries()) {
      if (!item && start < this.#near.top - this.#shift) found = position;
      start += item ? this.#heightOf(item.id) : height;
    }
    return found;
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
