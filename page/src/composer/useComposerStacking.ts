import { useEffect, useEffectEvent, useLayoutEffect, useState, type RefObject } from 'react';

/** Narrower than this, the text gets the pill's whole width. */
const MIN_TEXT_WIDTH = 64;

/**
 * Whether the text stands above the buttons instead of between them: as soon as it would take a
 * second line there. It is measured by the room between the buttons, wherever the text stands now,
 * so that it can't jump to and fro.
 */
export function useComposerStacking(
  pillRef: RefObject<HTMLElement | null>,
  fieldRef: RefObject<HTMLTextAreaElement | null>,
  draft: string,
): boolean {
  const [isStacked, setStacked] = useState(false);
  useLayoutEffect(
    () => setStacked(needsOwnLine(pillRef.current!, fieldRef.current!, draft)),
    [pillRef, fieldRef, draft],
  );
  const measureAgain = useEffectEvent(() =>
    setStacked(needsOwnLine(pillRef.current!, fieldRef.current!, draft)),
  );
  useEffect(() => {
    const pill = pillRef.current!;
    const observer = new ResizeObserver(() => measureAgain());
    for (const element of [pill, ...buttonSlots(pill)]) observer.observe(element);
    return () => observer.disconnect();
  }, [pillRef]);
  return isStacked;
}

const buttonSlots = (pill: HTMLElement) =>
  Array.from(pill.querySelectorAll('[data-composer-slot=attach], [data-composer-slot=controls]'));

const pixels = (value: string) => Number.parseFloat(value) || 0;

function needsOwnLine(pill: HTMLElement, field: HTMLTextAreaElement, draft: string): boolean {
  const { paddingLeft, paddingRight, columnGap } = getComputedStyle(pill);
  const taken = buttonSlots(pill).reduce(
    (sum, slot) => sum + slot.getBoundingClientRect().width + pixels(columnGap),
    pixels(paddingLeft) + pixels(paddingRight),
  );
  const width = pill.clientWidth - taken;
  if (width < MIN_TEXT_WIDTH) return true;
  if (!draft) return false;

  const { lineHeight, paddingTop, paddingBottom } = getComputedStyle(field);
  const widthBefore = field.style.width;
  field.style.width = `${width}px`;
  const height = field.scrollHeight;
  field.style.width = widthBefore;
  return height > pixels(lineHeight) + pixels(paddingTop) + pixels(paddingBottom) + 1;
}
