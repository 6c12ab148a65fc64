import { copyText } from './copyText';

/** Puts a text on the clipboard, by the older command where the page is refused the newer one. */
export async function copyWithFallback(text: string): Promise<boolean> {
  return text !== '' && ((await copyText(text)) || copyBySelection(text));
}

function copyBySelection(text: string): boolean {
  const area = document.createElement('textarea');
  area.value = text;
  area.readOnly = true;
  Object.assign(area.style, { position: 'fixed', top: '-1000px', opacity: '0' });
  const focused = document.activeElement;
  try {
    document.body.append(area);
    area.select();
    return document.execCommand('copy');
  } catch {
    return false;
  } finally {
    area.remove();
    if (focused instanceof HTMLElement) focused.focus({ preventScroll: true });
  }
}
