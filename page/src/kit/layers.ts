// What lies open over something else, and which of it a press of Escape closes. The library's own
// dialogs and menus close themselves; here is all the rest.
import { isComposingKey } from './isComposingKey';

export interface Layer {
  area(): Element | null;
  close(): void;
  /** It takes the key before anything in it can. */
  isFirst: boolean;
}

const layers: Layer[] = [];

const holds = (outer: Layer, element: Element | null) => outer.area()?.contains(element) ?? false;

/** Gives the way to take it off again. */
export function addLayer(layer: Layer): () => void {
  // What opens in the same moment inside it was added first, and still lies above it.
  const inner = layers.findIndex((other) => holds(layer, other.area()));
  layers.splice(inner === -1 ? layers.length : inner, 0, layer);
  return () => void layers.splice(layers.indexOf(layer), 1);
}

/** Of two forms side by side, the one with the focus. */
function topmostLayer(place: Element): Layer | undefined {
  // A dialog over a layer makes it inert, and a form may stand in what is collapsed.
  const reachable = layers.filter((layer) => layer.area()?.closest('[inert], [hidden]') === null);
  const around = reachable.findLast((layer) => holds(layer, place));
  return reachable.findLast((layer) => !around || holds(around, layer.area()));
}

export const DIALOG = ':is([role=dialog], [role=alertdialog])';

/** A text in the room keeps its focus and its Escape. In a dialog, the key is for what is open. */
export const isTextOfRoom = (element: Element): boolean =>
  element.closest(`:is(input, textarea, select, [contenteditable=true]):not(${DIALOG} *)`) !== null;

function onKeyDown(press: KeyboardEvent): void {
  const { key, target, repeat } = press;
  if (key !== 'Escape' || press.defaultPrevented || isComposingKey({ nativeEvent: press })) return;
  const place = target as Element;
  if (isTextOfRoom(place)) return;

  const isOnWayDown = press.eventPhase === Event.CAPTURING_PHASE;
  const layer = topmostLayer(place);
  if (layer?.isFirst === isOnWayDown) {
    press.preventDefault();
    press.stopImmediatePropagation();
    // Held down, it would close one after the other.
    if (!repeat) layer.close();
  } else if (!layer && !isOnWayDown && place === document.body) passToDialog(press);
}

/** A button that went away when it was pressed took the focus along, and no dialog hears of the key. */
function passToDialog(press: KeyboardEvent): void {
  const dialog = Array.from(document.querySelectorAll<HTMLElement>(DIALOG)).at(-1);
  dialog?.focus();
  dialog?.dispatchEvent(new KeyboardEvent('keydown', press));
}

/** The one place that hears of Escape, after the focused control has. */
export function watchLayers(): () => void {
  const watching = new AbortController();
  const { signal } = watching;
  window.addEventListener('keydown', onKeyDown, { signal, capture: true });
  window.addEventListener('keydown', onKeyDown, { signal });
  return () => watching.abort();
}
