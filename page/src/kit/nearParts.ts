/** An item that is drawn, or a gap as high as those that are not. */
export type NearPart<Item> =
  | { item: Item; index: number; height?: undefined }
  | { item: null; height: number };

/** Where something is worth drawing, in pixels from the list's start. */
export interface Stretch {
  top: number;
  bottom: number;
}

/** The items of a list that stand there, its first and last one, and those always drawn, with their neighbours. */
export function nearParts<Item extends { id: string }>(
  items: readonly Item[],
  heightOf: (id: string) => number,
  { top, bottom }: Stretch,
  alwaysDrawn: readonly (string | null | undefined)[] = [],
): NearPart<Item>[] {
  const always = new Set([0, items.length - 1]);
  for (const id of alwaysDrawn) {
    const index = id ? items.findIndex((item) => item.id === id) : -1;
    if (index !== -1) for (const near of [index - 1, index, index + 1]) always.add(near);
  }
  const parts: NearPart<Item>[] = [];
  let start = 0;
  let gap = 0;
  for (const [index, item] of items.entries()) {
    const end = start + heightOf(item.id);
    if ((end > top && start < bottom) || always.has(index)) {
      if (gap > 0) parts.push({ item: null, height: gap });
      gap = 0;
      parts.push({ item, index });
    } else {
      gap += end - start;
    }
    start = end;
  }
  return parts;
}
