// How large the letters of a chart are and how much room they take, in units of its picture.
import { useLayoutEffect, useRef, useState } from 'react';

export const CHART_WIDTH = 560;
export const LETTER_SIZE = 10;
/** On the screen, in a chart that is drawn smaller than its units. */
const SMALLEST_LETTERS_PX = 9.5;
const LARGEST = 20;

const letterSizeAt = (width: number): number => {
  const size = Math.round((SMALLEST_LETTERS_PX * CHART_WIDTH) / width);
  return Math.min(Math.max(size, LETTER_SIZE), LARGEST);
};

/** Letters shrink along with their picture, and can still be read in a narrow one. */
export function useLetterSize() {
  const picture = useRef<HTMLDivElement>(null);
  const [letterSize, setLetterSize] = useState(LETTER_SIZE);
  useLayoutEffect(() => {
    const element = picture.current!;
    const measure = () => {
      // Nothing has a width while it is hidden.
      if (element.clientWidth > 0) setLetterSize(letterSizeAt(element.clientWidth));
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => observer.disconnect();
  }, []);
  return { picture, letterSize };
}

const NARROW = /[.,:;'|ijlt ]/;
const WIDE = /[A-Z%@mw€£¥]/;
const SQUARE = /[\u1100-\u11FF\u2E80-\uFFEF]/;

/** Rather a little more than the text needs. */
export const textWidth = (text: string, size: number): number =>
  size *
  [...text].reduce(
    (width, letter) =>
      width +
      (NARROW.test(letter) ? 0.3 : SQUARE.test(letter) ? 1 : WIDE.test(letter) ? 0.75 : 0.62),
    0,
  );

/** The room beside a chart, which only grows for labels that don't fit. */
export const marginFor = (
  labels: readonly string[],
  usual: number,
  size: number,
  distance = 8,
): number =>
  Math.max(usual, ...labels.map((label) => Math.ceil(textWidth(label, size)) + distance));
