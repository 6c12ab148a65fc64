const FIELDS = 'input, textarea, [contenteditable=true]';
/** A message has its own way to be waited for, and what is asked in a dialog is answered there. */
const ELSEWHERE = '[data-composer-slot], [role=dialog], [role=alertdialog]';

/**
 * Does what would take the person away from the room's field that they write in: at once when there is
 * none, or when they leave it. Whoever has gone elsewhere by then stays there.
 */
export function afterField(act: () => void): void {
  const field = document.activeElement;
  if (!field?.matches(FIELDS) || field.closest(ELSEWHERE)) return act();
  const left = () => void setTimeout(() => field.checkVisibility() && afterField(act));
  field.addEventListener('focusout', left, { once: true });
}
