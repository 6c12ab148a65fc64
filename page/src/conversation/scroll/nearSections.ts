// Draws the sections of a conversation that come near. What was drawn once stays, since it may play,
// hold what somebody has opened, or be scrolled back to faster than it could be drawn again.
import { drawNow, drawWhenSelected, type FarPart } from '../../kit/drawSelected';

/** So far beyond what is seen that a turn of the wheel finds everything in place. */
const NEAR_PX = 1500;

/** Null for those that are drawn. */
const sections = new Map<Element, FarPart | null>();
/** Near, and not drawn yet: the last one comes next. */
let waiting: FarPart[] = [];
let watcher: IntersectionObserver | undefined;

/** Until the function that it gives is called. */
export function drawWhenNear(section: FarPart): () => void {
  const stops = [watch(section.element, section), drawWhenSelected(section)];
  return () => stops.forEach((stop) => stop());
}

/** Far away, a section that is drawn costs no layout. Near, it is like any other. */
export const restWhenFar = (element: HTMLElement): (() => void) => watch(element, null);

function watch(element: HTMLElement, section: FarPart | null): () => void {
  const margin = `${NEAR_PX}px 0px`;
  watcher ??= new IntersectionObserver(moved, { rootMargin: margin, scrollMargin: margin });
  sections.set(element, section);
  watcher.observe(element);
  return () => {
    watcher?.unobserve(element);
    sections.delete(element);
  };
}

function moved(entries: readonly IntersectionObserverEntry[]): void {
  const wasIdle = waiting.length === 0;
  // A busy browser tells several things of one section at once, and only the last one still holds.
  const latest = new Map(entries.map((entry) => [entry.target, entry]));
  waiting = [
    ...waiting.filter(({ element }) => !latest.has(element)),
    ...[...latest.values()]
      .filter(({ isIntersecting }) => isIntersecting)
      .toSorted((one, other) => distance(other) - distance(one))
      .flatMap(({ target }) => sections.get(target) ?? []),
  ];
  if (wasIdle) drawNext();

  for (const { target, isIntersecting, boundingClientRect } of latest.values()) {
    // In a view that is hidden, nothing has a size.
    if (sections.get(target) !== null || boundingClientRect.height === 0) continue;
    const { style } = target as HTMLElement;
    style.contentVisibility = isIntersecting ? '' : 'auto';
    style.containIntrinsicBlockSize = isIntersecting ? '' : `${boundingClientRect.height}px`;
  }
}

/** From the middle of what is seen. */
const distance = ({ boundingClientRect: { top, bottom } }: IntersectionObserverEntry) =>
  Math.abs(top + bottom - innerHeight);

/** One at a time: together, they would hold up whoever scrolls or types. */
function drawNext(): void {
  const next = waiting.pop();
  if (!next) return;
  if (sections.get(next.element) === next) drawNow([next]);
  if (waiting.length > 0) setTimeout(drawNext);
}
