import { useEffectEvent, useLayoutEffect, useRef, type RefObject } from 'react';
import { focusArea } from './keepFocus';
import { addLayer, DIALOG, isTextOfRoom, goneWithFocus } from './layers';

type Area = RefObject<HTMLElement | null>;

interface LayerOptions {
  /** Known by another name, it is something else that opens in the same place. */
  isOpen?: boolean | string;
  /** What Escape does; without it, the key is for what lies below. */
  close?(): void;
  /**
   * What takes the focus, else its heading (an `h2` with a `tabIndex`). Null where the controls in it
   * see to the focus, and `keepFocus` or a dialog to where it goes afterwards.
   */
  arrival?: null | (() => HTMLElement | null | undefined);
  /** Nothing in it may hear of Escape. */
  isFirst?: boolean;
}

/**
 * What opens over something else: it takes the focus, Escape closes it when it is on top, and then the
 * focus goes back to where it was opened.
 */
export function useLayer(
  area: Area,
  { isOpen = true, close, arrival, isFirst = false }: LayerOptions,
): void {
  const onEscape = useEffectEvent(() => close?.());
  const isClosable = isOpen !== false && close !== undefined;
  useLayoutEffect(() => {
    if (!isClosable) return undefined;
    return addLayer({ area: () => area.current, close: () => onEscape(), isFirst });
  }, [area, isClosable, isFirst]);

  const takesFocus = arrival !== null;
  useReturn(takesFocus && isOpen, area);
  const find = useEffectEvent(() =>
    arrival ? arrival() : area.current?.querySelector<HTMLElement>('h2[tabindex]'),
  );
  useLayoutEffect(
    () => (takesFocus && isOpen ? focusOnceThere(() => find()) : undefined),
    [takesFocus, isOpen],
  );
}

/** Gives the focus back once something closes. Alone, for a menu that sees to all else by itself. */
export function useReturn(isOpen: boolean | string, area?: Area): void {
  const opener = useRef<Element>(null);
  useLayoutEffect(() => {
    if (!isOpen) return;
    const { activeElement, body } = document;
    if (activeElement !== body) opener.current = activeElement;
    // Opened from within what it replaces, it goes back to where that was opened.
    else opener.current ??= goneWithFocus();
  }, [isOpen]);

  const isAnyOpen = isOpen !== false;
  useLayoutEffect(() => {
    if (!isAnyOpen) return undefined;
    const own = area?.current;
    const dialog = own?.parentElement?.closest(DIALOG);
    return () => {
      const place = opener.current;
      opener.current = null;
      const { activeElement, body } = document;
      if (own && activeElement !== body && !own.contains(activeElement)) return;
      // Only after this change is what lay below it in sight again. A dialog that went away with it
      // gives the focus back itself.
      queueMicrotask(() => dialog?.isConnected !== false && goBack(place));
    };
  }, [isAnyOpen, area]);
}

function goBack(opener: Element | null): void {
  // It may have been drawn anew meanwhile, elsewhere, too: then it is known by its id.
  const place = opener?.isConnected ? opener : opener?.id && document.getElementById(opener.id);
  if (place && place.checkVisibility()) return (place as HTMLElement).focus();
  // Whoever keeps the focus in the area around it hears of the change only now.
  queueMicrotask(() => {
    const main = document.querySelector('main');
    // Whoever signs out leaves none.
    if (main && document.activeElement === document.body) focusArea(main);
  });
}

/** Its code may still be on its way, or a dialog that led here be about to close. */
function focusOnceThere(find: () => HTMLElement | null | undefined): () => void {
  const observer = new MutationObserver(tryFocus);
  // Whoever has gone on meanwhile is not brought back.
  const events = ['keydown', 'pointerdown'];
  function stop(): void {
    observer.disconnect();
    for (const event of events) window.removeEventListener(event, stop, true);
  }
  function tryFocus(): void {
    const place = find();
    if (!place || place.closest('[inert]')) return;
    stop();
    if (!isTextOfRoom(document.activeElement!)) place.focus();
  }
  for (const event of events) window.addEventListener(event, stop, true);
  observer.observe(document.body, { subtree: true, childList: true, attributeFilter: ['inert'] });
  tryFocus();
  return stop;
}
