import { Activity, useLayoutEffect, useRef, type ReactNode } from 'react';
import { focusArea } from './keepFocus';

interface OpenedProps {
  /** Known by another value, it is something else that opens in the same place. */
  id: string;
  /** Something else has opened over it. */
  isHidden?: boolean;
  children: ReactNode;
}

/**
 * What opens over something else: its heading (an `h2` with a `tabIndex`) takes the focus. Once it
 * closes, the focus goes back to where it was opened, which has to be still there: hidden, not gone.
 */
export function Opened({ id, isHidden = false, children }: OpenedProps) {
  const area = useRef<HTMLDivElement>(null);
  const opener = useRef<Element>(null);

  useLayoutEffect(() => {
    const { activeElement, body } = document;
    // Opened from within what it replaces, it goes back to where that was opened.
    if (activeElement !== body) opener.current = activeElement;
    return whenReady(() => area.current?.querySelector<HTMLElement>('h2[tabindex]'));
    // Not read here, but a reason to take the focus again.
    // oxlint-disable-next-line react/exhaustive-effect-dependencies
  }, [id]);

  useLayoutEffect(
    () => () => {
      const { activeElement, body } = document;
      if (activeElement !== body && !area.current?.contains(activeElement)) return;
      // Only after this change is what lay below it in sight again.
      queueMicrotask(() => {
        if (opener.current?.checkVisibility()) (opener.current as HTMLElement).focus();
        else focusArea(document.querySelector('main')!);
      });
    },
    [],
  );

  return (
    <Activity mode={isHidden ? 'hidden' : 'visible'}>
      <div ref={area} className="contents">
        {children}
      </div>
    </Activity>
  );
}

const isTyping = () =>
  document.activeElement?.matches(':is(input, textarea):not([role=dialog] *)') ?? false;

/** Its code may still be on its way, or a dialog that led here be about to close. */
function whenReady(find: () => HTMLElement | null | undefined): () => void {
  const observer = new MutationObserver(tryFocus);
  // Whoever has gone on meanwhile is not brought back.
  const events = ['keydown', 'pointerdown'];
  function stop(): void {
    observer.disconnect();
    for (const event of events) window.removeEventListener(event, stop, true);
  }
  function tryFocus(): void {
    const heading = find();
    if (!heading || heading.closest('[inert]')) return;
    stop();
    if (!isTyping()) heading.focus();
  }
  for (const event of events) window.addEventListener(event, stop, true);
  observer.observe(document.body, { subtree: true, childList: true, attributeFilter: ['inert'] });
  tryFocus();
  return stop;
}
