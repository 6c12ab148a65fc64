// What is far from the visible part is drawn when it comes near. Selected, and so perhaps copied,
// all of it is drawn at once.
import { flushSync } from 'react-dom';

export interface FarPart {
  /** Stands where it will be drawn. */
  element: HTMLElement;
  draw(): void;
}

const parts = new Set<FarPart>();

/** Until the function that it gives is called, which is when the part is drawn. */
export function drawWhenSelected(part: FarPart): () => void {
  if (parts.size === 0) {
    document.addEventListener('selectstart', drawAll);
    document.addEventListener('selectionchange', drawBetween);
  }
  parts.add(part);
  return () => {
    parts.delete(part);
    if (parts.size > 0) return;
    document.removeEventListener('selectstart', drawAll);
    document.removeEventListener('selectionchange', drawBetween);
  };
}

export function drawNow(far: readonly FarPart[]): void {
  // Taken for what is read, it would be held in place, and the rows below it pushed away.
  for (const { element } of far) element.style.overflowAnchor = 'none';
  flushSync(() => far.forEach((part) => part.draw()));
  far[0]?.element.getBoundingClientRect();
  for (const { element } of far) element.style.overflowAnchor = '';
}

/** "Select all" begins at the first text that is there, and is told before it takes effect. */
function drawAll({ target }: Event): void {
  if (target !== document.body) return;
  drawEach((element) => element.checkVisibility() && !element.closest('[inert]'));
}

/** Also what lies between two clicks far apart. */
function drawBetween(): void {
  const selection = getSelection();
  if (!selection || selection.isCollapsed) return;
  const range = selection.getRangeAt(0);
  drawEach((element) => range.intersectsNode(element));
}

function drawEach(isSelected: (element: Element) => boolean): void {
  const asked = new Set<FarPart>();
  for (;;) {
    // A message that was far away may have a long text, of which again only the beginning is drawn.
    const next = [...parts].filter((part) => !asked.has(part) && isSelected(part.element));
    if (next.length === 0) return;
    for (const part of next) asked.add(part);
    drawNow(next);
  }
}
