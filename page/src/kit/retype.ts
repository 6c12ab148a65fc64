/**
 * Gives a field another text as typing does, so that it can be undone. It can't where the focus
 * doesn't get to: the answer is false, and nothing has been written.
 */
export function retype(field: HTMLTextAreaElement, text: string): boolean {
  const { value } = field;
  field.focus();
  if (document.activeElement !== field) return false;
  if (value === text) return true;
  const most = Math.min(value.length, text.length);
  let start = 0;
  while (start < most && value[start] === text[start]) start += 1;
  let rest = 0;
  while (rest < most - start && value.at(-1 - rest) === text.at(-1 - rest)) rest += 1;
  field.setSelectionRange(start, value.length - rest);
  const inserted = text.slice(start, text.length - rest);
  return document.execCommand(inserted ? 'insertText' : 'delete', false, inserted);
}
