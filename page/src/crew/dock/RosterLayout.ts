import type { Key } from 'react-aria-components/ListBox';
import { Layout, LayoutInfo, Rect, Size } from 'react-aria-components/Virtualizer';

const CREW_ROW_HEIGHT = 58;
const CREW_HEADING_HEIGHT = 34;

/** Places rows and headings by their fixed heights, so that no jump in the list is a guess. */
export class RosterLayout extends Layout {
  #places = new Map<Key, LayoutInfo>();
  #height = 0;

  override update(): void {
    const { collection, size } = this.virtualizer!;
    this.#places.clear();
    let top = 0;
    const place = ({ type, key }: { type: string; key: Key }, parentKey: Key | null) => {
      const info = new LayoutInfo(type, key, new Rect(0, top, size.width, 0));
      info.parentKey = parentKey;
      info.allowOverflow = true;
      this.#places.set(key, info);
      if (type === 'section') {
        for (const child of collection.getChildren!(key)) place(child, key);
      } else {
        top += type === 'header' ? CREW_HEADING_HEIGHT : CREW_ROW_HEIGHT;
      }
      info.rect.height = top - info.rect.y;
    };
    for (const node of collection) place(node, null);
    this.#height = top;
  }

  /** With headings always and a row to spare on both sides: the arrow keys go there next. */
  getVisibleLayoutInfos({ x, y, width, height }: Rect): LayoutInfo[] {
    const near = new Rect(x, y - CREW_ROW_HEIGHT, width, height + 2 * CREW_ROW_HEIGHT);
    return [...this.#places.values()].filter(
      ({ type, key, rect }) =>
        type !== 'item' || rect.intersects(near) || this.virtualizer!.isPersistedKey(key),
    );
  }

  getLayoutInfo(key: Key): LayoutInfo | null {
    return this.#places.get(key) ?? null;
  }

  getContentSize(): Size {
    return new Size(this.virtualizer!.size.width, this.#height);
  }
}
