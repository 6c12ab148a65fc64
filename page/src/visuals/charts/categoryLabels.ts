import { truncateLabel } from './chartText';

export interface PlacedLabel {
  text: string;
  x: number;
  anchor: 'start' | 'middle' | 'end';
}

const MAX_LABELS = 12;
const LABEL_WIDTH = 48;

/** The labels below a chart, where each category has its middle at `middleOf`. */
export function categoryLabels(
  categories: readonly string[],
  middleOf: (category: number) => number,
): PlacedLabel[] {
  const count = categories.length;
  const every = count > MAX_LABELS ? Math.ceil(count / 8) : 1;
  const labels = categories.flatMap((category, index): PlacedLabel[] =>
    index % every === 0 || index === count - 1
      ? [
          {
            text: truncateLabel(category, count > 8 ? 8 : 12),
            x: middleOf(index),
            anchor: 'middle',
          },
        ]
      : [],
  );

  // The last one is always there, and may come too soon after the one before.
  const [previous, last] = labels.slice(-2);
  if (every > 1 && previous && last && last.x - previous.x < LABEL_WIDTH) {
    const between = (previous.x + last.x) / 2;
    Object.assign(previous, { x: between - 3, anchor: 'end' });
    Object.assign(last, { x: between + 3, anchor: 'start' });
  }
  return labels;
}
