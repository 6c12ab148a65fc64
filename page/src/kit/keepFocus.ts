/** None that destroys: whoever presses Enter once more would do that. */
const CONTROLS =
  ':is(button:not(.button--danger, .button--danger-soft), input, textarea):enabled, a[href]';

/**
 * As the `ref` of an area: when the focused control in it goes away or comes to rest, the focus
 * goes to the nearest one left, or to the area. Otherwise a dialog would take it to its very first
 * control, which often leads out.
 */
export function keepFocus(area: HTMLElement | null): (() => void) | undefined {
  if (!area) return undefined;
  area.tabIndex = -1;
  let focused: Element | null = null;
  const remember = ({ target }: FocusEvent) => {
    focused = target as Element;
  };
  const isLostBy = ({ type, target, removedNodes }: MutationRecord) =>
    type === 'attributes'
      ? target.contains(focused) && focused!.matches(':disabled')
      : Array.from(removedNodes).some((node) => node.contains(focused));

  const observer = new MutationObserver((changes) => {
    const { activeElement, body } = document;
    if (!focused || (activeElement !== body && activeElement !== focused)) return;
    const loss = changes.find(isLostBy);
    if (!loss) {
      // It went away behind a dialog that would have given the focus back to it.
      if (!focused.isConnected) area.focus();
      return;
    }
    const before = loss.type === 'attributes' ? focused : loss.previousSibling;
    // Why something failed may just have been scrolled into view, and has to stay there.
    (nearestControl(area, loss.target as Element, before) ?? area).focus({ preventScroll: true });
  });
  observer.observe(area, {
    subtree: true,
    childList: true,
    attributes: true,
    attributeFilter: ['disabled'],
  });
  // Where dialogs come and go.
  observer.observe(document.body, { childList: true });
  area.addEventListener('focusin', remember);
  return () => {
    observer.disconnect();
    area.removeEventListener('focusin', remember);
  };
}

/** In the same place the next one after `before`, else the first, else in a wider place. */
function nearestControl(
  area: Element,
  place: Element | null,
  before: Node | null,
): HTMLElement | undefined {
  if (!place || !area.contains(place)) return undefined;
  const controls = Array.from(place.querySelectorAll<HTMLElement>(CONTROLS)).filter((control) =>
    control.checkVisibility(),
  );
  const isAfter = (control: Element) =>
    !before?.isConnected ||
    (!before.contains(control) &&
      (before.compareDocumentPosition(control) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0);
  return controls.find(isAfter) ?? controls[0] ?? nearestControl(area, place.parentElement, place);
}
