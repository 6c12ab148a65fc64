import { truncateLabel } from './chartText';
import { CHART_WIDTH, LETTER_SIZE, textWidth } from './letters';

export interface PlacedLabel {
  text: string;
  x: number;
  anchor: 'start' | 'middle' | 'end';
}

const MAX_LABELS = 12;
const LABEL_WIDTH = 48;
/** How far a label may reach beside the chart. Kept further in, “December” would lie on “November”. */
const REACH = 12;

/** The labels below a chart, where each category has its middle at `middleOf`. */
export function categoryLabels(
  categories: readonly string[],
  middleOf: (category: number) => number,
  letterSize = LETTER_SIZE,
): PlacedLabel[] {
  const count = categories.length;
  const texts = categories.map((category) => truncateLabel(category, count > 8 ? 8 : 12));
  const widths = texts.map((text) => textWidth(text, letterSize));
  const isEnlarged = letterSize > LETTER_SIZE;
  // Enlarged, the last one may have to move towards the one before it.
  const needed = isEnlarged ? 1.5 * Math.max(...widths) : 0;
  const every = Math.max(
    count > MAX_LABELS ? Math.ceil(count / 8) : 1,
    count > 1 ? Math.ceil(needed / (middleOf(1) - middleOf(0))) : 1,
  );
  const labels = texts.flatMap((text, index): PlacedLabel[] => {
    const inset = widths[index]! / 2 - REACH;
    const x = Math.min(Math.max(middleOf(index), inset), CHART_WIDTH - inset);
    return index % every === 0 || index === count - 1 ? [{ text, x, anchor: 'middle' }] : [];
  });

  // The last one is always there, and may come too soon after the one before.
  const [previous, last] = labels.slice(-2);
  if (every === 1 || !previous || !last) return labels;
  if (isEnlarged) return (count - 1) % every === 0 ? labels : labels.toSpliced(-2, 1);
  if (last.x - previous.x < LABEL_WIDTH) {
    const between = (previous.x + last.x) / 2;
    Object.assign(previous, { x: between - 3, anchor: 'end' });
    Object.assign(last, { x: between + 3, anchor: 'start' });
  }
  return labels;
}
