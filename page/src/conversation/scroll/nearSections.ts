// Which sections of a conversation are near enough to be drawn. The others only keep their room.
import { flushSync } from 'react-dom';

/** So far beyond what is seen that a turn of the wheel finds everything in place. */
const NEAR_PX = 1500;

interface Section {
  element: HTMLElement;
  isDrawn(): boolean;
  draw(): void;
  putAway(height: number): void;
}

const sections = new Map<Element, Section>();
/** Near, and not drawn yet: the last one comes next. */
let waiting: Section[] = [];
let watcher: IntersectionObserver | undefined;

/** Until the function that it gives is called. */
export function watchSection(section: Section): () => void {
  const { element } = section;
  if (sections.size === 0) document.addEventListener('selectionchange', drawSelected);
  const margin = `${NEAR_PX}px 0px`;
  watcher ??= new IntersectionObserver(moved, { rootMargin: margin, scrollMargin: margin });
  sections.set(element, section);
  watcher.observe(element);
  return () => {
    watcher?.unobserve(element);
    sections.delete(element);
    if (sections.size === 0) document.removeEventListener('selectionchange', drawSelected);
  };
}

function moved(entries: readonly IntersectionObserverEntry[]): void {
  const wasIdle = waiting.length === 0;
  const come = entries.filter(({ isIntersecting }) => isIntersecting);
  const moving = new Set(entries.map(({ target }) => target));
  waiting = [
    ...waiting.filter(({ element }) => !moving.has(element)),
    ...come
      .toSorted((one, other) => distance(other) - distance(one))
      .flatMap(({ target }) => sections.get(target) ?? []),
  ];
  if (wasIdle) drawNext();

  for (const { target, isIntersecting, boundingClientRect } of entries) {
    // In a view that is hidden, nothing has a size.
    const isAway = !isIntersecting && boundingClientRect.height > 0;
    if (isAway && !isInUse(target)) sections.get(target)?.putAway(boundingClientRect.height);
  }
}

/** From the middle of what is seen. */
const distance = ({ boundingClientRect: { top, bottom } }: IntersectionObserverEntry) =>
  Math.abs(top + bottom - innerHeight);

/** One at a time: together, they would hold up whoever scrolls or types. */
function drawNext(): void {
  const next = waiting.pop();
  if (!next) return;
  draw([next]);
  if (waiting.length > 0) setTimeout(drawNext);
}

function draw(wanted: readonly Section[]): void {
  const missing = wanted.filter((section) => sections.has(section.element) && !section.isDrawn());
  if (missing.length === 0) return;
  // Taken for what is read, it would be held in place, and the rows below it pushed away.
  for (const { element } of missing) element.style.overflowAnchor = 'none';
  flushSync(() => missing.forEach((section) => section.draw()));
  missing[0]!.element.getBoundingClientRect();
  for (const { element } of missing) element.style.overflowAnchor = '';
}

const isInUse = (element: Element) =>
  selectedRange()?.intersectsNode(element) ||
  [...element.querySelectorAll('audio')].some((audio) => !audio.paused);

function selectedRange(): Range | null {
  const selection = getSelection();
  return selection && !selection.isCollapsed ? selection.getRangeAt(0) : null;
}

/** What is selected can be copied at any moment, also what lies between two clicks far apart. */
function drawSelected(): void {
  const range = selectedRange();
  if (range) draw([...sections.values()].filter(({ element }) => range.intersectsNode(element)));
}
