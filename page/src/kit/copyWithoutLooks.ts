// What is copied takes its words, links, lists and tables along, and none of the application's
// looks: by night a letter would get a dark block of pale text, with pictures of the buttons in it.
import { withoutDirectionMarks } from '@tovrane/shared/file-name';

/** What tells how a text is built. */
const TAGS = new Set(
  'H1 H2 H3 H4 H5 H6 P BR HR STRONG EM DEL SUP CODE PRE A BLOCKQUOTE UL OL LI TABLE THEAD TBODY TR TH TD'.split(
    ' ',
  ),
);
const ATTRIBUTES = ['href', 'start', 'colspan', 'rowspan'];
const MARKS = 'strong, em, del, sup, code, a';

/** Gives the way to end it. */
export function copyWithoutLooks(): () => void {
  document.addEventListener('copy', onCopy);
  return () => document.removeEventListener('copy', onCopy);
}

function onCopy(event: ClipboardEvent): void {
  const selection = getSelection();
  const isField = event.target instanceof Element && event.target.matches('input, textarea');
  if (event.defaultPrevented || isField || !selection || selection.isCollapsed) return;
  // It leaves out what can't be selected, as the browser does.
  const text = withoutDirectionMarks(selection.toString());
  if (!text) return;
  event.preventDefault();
  event.clipboardData!.setData('text/plain', text);
  const range = selection.getRangeAt(0);
  const { commonAncestorContainer: place } = range;
  let around = place instanceof Element ? place : place.parentElement!;
  // Code goes into other code.
  if (around.closest('pre')) return;
  // Also a link's text alone is a link.
  for (let mark; (mark = around.closest(MARKS));) around = mark.parentElement!;
  const copy = document.createElement('div');
  // Cells and items are nothing without what is around them.
  const whole = around.matches('thead, tbody, tr') ? around.closest('table')! : around;
  copy.append(...(whole.matches('table, ul, ol') ? copyOf(whole, range) : copiesOf(whole, range)));
  event.clipboardData!.setData('text/html', copy.innerHTML);
}

const copiesOf = (node: Node, range: Range): Node[] =>
  [...node.childNodes].flatMap((child) => copyOf(child, range));

function copyOf(node: Node, range: Range): Node[] {
  if (!range.intersectsNode(node)) return [];
  if (node instanceof Text) return copyOfText(node, range);
  if (!(node instanceof HTMLElement) || node.matches('[inert], select, textarea')) return [];
  const { display, visibility } = getComputedStyle(node);
  if (display === 'none' || visibility === 'hidden') return [];
  if (node instanceof HTMLInputElement) {
    const isInText = node.type === 'checkbox' && canBeSelected(node.parentElement!);
    return isInText ? [new Text(node.checked ? '☑ ' : '☐ ')] : [];
  }

  const inside = copiesOf(node, range);
  const { tagName } = node;
  if (inside.length === 0 && !node.matches('br, hr, th, td')) return [];
  const isBlock = !/^(inline|contents)/.test(display);
  if (node.closest('pre') && tagName !== 'PRE' && tagName !== 'CODE') {
    // Each line of code is a block of its own.
    const hasEnd = inside.at(-1)?.textContent?.endsWith('\n');
    return isBlock && !hasEnd ? [...inside, new Text('\n')] : inside;
  }
  // Most blocks only lay out others.
  if (!TAGS.has(tagName) && (!isBlock || inside.every(isOwnBlock))) return inside;
  const copy = document.createElement(TAGS.has(tagName) ? tagName : 'div');
  for (const name of ATTRIBUTES) {
    const value = node.getAttribute(name);
    if (value !== null) copy.setAttribute(name, value);
  }
  copy.append(...inside);
  return [copy];
}

const isOwnBlock = (node: Node) => node instanceof HTMLElement && !node.matches(`${MARKS}, br`);

const canBeSelected = (element: Element) => getComputedStyle(element).userSelect !== 'none';

function copyOfText(node: Text, range: Range): Node[] {
  const parent = node.parentElement!;
  if (!canBeSelected(parent)) return [];
  const end = node === range.endContainer ? range.endOffset : node.length;
  const start = node === range.startContainer ? range.startOffset : 0;
  // A selection that ends before the first letter of the next item would add an empty one.
  if (start === end) return [];
  const text = withoutDirectionMarks(node.data.slice(start, end));
  const hasLines = getComputedStyle(parent).whiteSpace.startsWith('pre') && !parent.closest('pre');
  if (!hasLines) return [new Text(text)];
  // Elsewhere the lines would run into one.
  return text
    .split('\n')
    .flatMap((line, index) => [
      ...(index > 0 ? [document.createElement('br')] : []),
      new Text(line),
    ]);
}
