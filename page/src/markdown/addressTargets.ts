// "[1]: https://a.b/" tells where a link leads to, and isn't shown. "[INFO]: started" is a line of a
// log: Markdown would take it for the same, and it would vanish. "[license]: license" is one or the
// other: only "[MIT][license]" tells.
import { definition } from 'micromark-core-commonmark';

/** What stands behind "[name]:" and reads as an address. "app.ts:12", "status:ok" and "C:\\x" do not. */
const ADDRESS = /^(?:[/#<]|[a-z][a-z\d+.-]*:\/\/|(?:mailto|tel):)/i;

/** A line that names where a link or a note leads to, also in a quote or a list. */
const TARGET =
  /^ {0,3}(?:(?:>|(?:[-*+]|\d{1,9}[.)])[ \t]) {0,3})*\[(?:\^([^\]\n]+)\]:.*|([^\]\n]+)\]:[ \t]*(\S+)(.*))$/gm;

/** What a text has in "[text][name]". With a colon behind it, it begins a line of a log, too. */
const CALLED = /\]\[([^\]\n]+)\](?!:)/g;

const FENCED_CODE = /^ {0,3}(`{3,}|~{3,})[^`\n]*\n(?:[^]*?^ {0,3}\1[`~]*[ \t]*$|[^]*)/gm;

/** Where the links and notes of a text lead to, to be read before any part of it. */
export function targetsOf(source: string): string {
  if (!source.includes(']:')) return '';
  const text = source.replaceAll(FENCED_CODE, '');
  const called = new Set(Array.from(text.matchAll(CALLED), ([, name]) => name!.toLowerCase()));
  const lines = Array.from(text.matchAll(TARGET), ([, note, name, address, title]) => {
    if (note) return `[^${note}]: -\n\n`;
    if (ADDRESS.test(address!)) return `[${name}]: ${address}${title}\n\n`;
    return called.has(name!.toLowerCase()) ? `[${name}]: <${address}>${title}\n\n` : '';
  }).join('');
  // Ends the last note, which an indented text would go on with.
  return lines && `${lines}[-]: #\n\n`;
}

type Construct = typeof definition;

const tokenizeTarget: Construct['tokenize'] = function tokenizeTarget(effects, ok, nok) {
  const { defined } = this.parser;
  const known = defined.length;
  return definition.tokenize.call(
    this,
    effects,
    (code) => {
      const [, place] = this.events.findLast(([, { type }]) => type === 'definitionDestination')!;
      const address = this.sliceSerialize(place);
      // What the text calls for stands before it in angle brackets: its own line is known by that.
      const called = `<${defined.at(-1)}`;
      if (address.startsWith('<')) defined.push(called);
      if (ADDRESS.test(address) || defined.includes(called)) return ok(code);
      defined.length = known;
      return nok(code);
    },
    nok,
  );
};

/** Takes only lines with an address for targets. */
export const addressTargets = {
  disable: { null: [definition.name!] },
  contentInitial: { 91: { name: 'addressTarget', tokenize: tokenizeTarget } },
};
