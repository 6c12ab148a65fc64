import { useLayoutEffect, useState, type RefObject } from 'react';

/** Narrower than this, the text gets the pill's whole width. */
const MIN_TEXT_WIDTH = 64;

/** What the page draws can be a little wider than what a canvas measures. */
const TOLERANCE = 4;

/**
 * Whether the text stands above the buttons instead of between them: as soon as it would take a
 * second line there. It is measured by the room between the buttons, wherever the text stands now,
 * so that it can't jump to and fro; and on a canvas, since a layout for each key makes typing slow.
 */
export function useComposerStacking(
  pillRef: RefObject<HTMLElement | null>,
  fieldRef: RefObject<HTMLElement | null>,
  draft: string,
): boolean {
  const [line, setLine] = useState({ width: Infinity, font: '' });
  // Not a moment later than the field itself goes: a pill that is hidden tells of its new size.
  useLayoutEffect(() => {
    const pill = pillRef.current!;
    const slots = Array.from(
      pill.querySelectorAll('[data-composer-slot=attach], [data-composer-slot=controls]'),
    );
    const observer = new ResizeObserver(() =>
      setLine({
        width: inlineTextWidth(pill, slots),
        font: fontOf(fieldRef.current!),
      }),
    );
    for (const element of [pill, ...slots]) observer.observe(element);
    return () => observer.disconnect();
  }, [pillRef, fieldRef]);

  return shouldStackComposer(draft, line.width, () => textWidth(draft, line.font));
}

const shouldStackComposer = (draft: string, lineWidth: number, measure: () => number) =>
  lineWidth < MIN_TEXT_WIDTH || /[\n\t]/.test(draft) || measure() + TOLERANCE > lineWidth;

const pixels = (value: string) => Number.parseFloat(value) || 0;

function inlineTextWidth(pill: HTMLElement, slots: readonly Element[]): number {
  const { paddingLeft, paddingRight, columnGap } = getComputedStyle(pill);
  return slots.reduce(
    (width, slot) => width - slot.getBoundingClientRect().width - pixels(columnGap),
    pill.clientWidth - pixels(paddingLeft) - pixels(paddingRight),
  );
}

/** The short form of it is empty as soon as the font has features of its own. */
function fontOf(field: HTMLElement): string {
  const { fontWeight, fontSize, fontFamily } = getComputedStyle(field);
  return `${fontWeight} ${fontSize} ${fontFamily}`;
}

let canvas: CanvasRenderingContext2D | null = null;

function textWidth(text: string, font: string): number {
  canvas ??= document.createElement('canvas').getContext('2d')!;
  canvas.font = font;
  // No pill is wide enough for more.
  return canvas.measureText(text.slice(0, 500)).width;
}
