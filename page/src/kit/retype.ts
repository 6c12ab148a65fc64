/**
 * Gives a field another text as typing does, so that it can be undone. It can't where the focus
 * doesn't get to: the answer is false, and nothing has been written.
 */
export function retype(field: HTMLTextAreaElement, text: string): boolean {
  const { value } = field;
  field.focus();
  if (document.activeElement !== field) return false;
  if (value === text) return true;
  const { start, end, inserted } = changedPart(value, text);
  field.setSelectionRange(start, end);
  return document.execCommand(inserted ? 'insertText' : 'delete', false, inserted);
}

/** The least that has to be replaced, and never half an emoji: the browser would leave both broken. */
export function changedPart(value: string, text: string) {
  const most = Math.min(value.length, text.length);
  let start = 0;
  while (start < most && value[start] === text[start]) start += 1;
  if (/[\uD800-\uDBFF]/.test(value.charAt(start - 1))) start -= 1;
  let rest = 0;
  while (rest < most - start && value.at(-1 - rest) === text.at(-1 - rest)) rest += 1;
  if (rest > 0 && /[\uDC00-\uDFFF]/.test(value.charAt(value.length - rest))) rest -= 1;
  return { start, end: value.length - rest, inserted: text.slice(start, text.length - rest) };
}
