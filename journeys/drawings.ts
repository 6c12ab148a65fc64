// Drawings that no computer could draw to their end, and such as drawing programs write.

const drawing = (parts: string, before = '') =>
  `${before}<svg xmlns="http://www.w3.org/2000/svg" width="90" height="90">${parts}</svg>`;

const repeat = (times: number, part: (index: number) => string) =>
  Array.from({ length: times }, (_, index) => part(index)).join('');

const PROPERTIES = ['fill', 'mask', 'clip-path', 'marker-mid'];
const usedAs = (id: string) => PROPERTIES.map((name) => `${name}="url(#${id})"`).join(' ');
const LINE = 'path d="M0 0h9v9"';

/** Thirty levels, each of which shows the one below it twice. */
const levels = (element: string, partOf: (below: string) => string) =>
  repeat(
    30,
    (index) => `<${element} id="l${index + 1}">${partOf(`l${index}`).repeat(2)}</${element}>`,
  ) + `<use href="#l30"/><${LINE} ${usedAs('l30')}/>`;
const painted = (element: string) =>
  drawing(levels(element, (below) => `<${LINE} ${usedAs(below)}/>`));
const COPIES = drawing(levels('g', (below) => `<use href="#${below}"/>`));

const encoded = (text: string) => `data:image/svg+xml;base64,${btoa(text)}`;
const CIRCLE = '<circle cx="45" cy="45" r="40"/>';

export const ENDLESS = {
  copies: COPIES,
  letters: COPIES.replaceAll('id="l', 'id="é').replaceAll('#l', '#%E9'),
  rounds: drawing(
    levels('g', (below) => `<use href="#${below}-round"/>`).replaceAll(
      /<g id="(.*?)">(.*?)<\/g>/g,
      '<g id="$1">$2<use href="#$1-round"/></g><g id="$1-round"><use href="#$1"/></g>',
    ),
  ),
  patterns: painted('pattern'),
  masks: painted('mask'),
  cuts: painted('clipPath'),
  marks: painted('marker'),
  inherited: drawing(
    levels('marker', () => `<${LINE}/>`).replaceAll(
      /id="l(\d+)"/g,
      (id, level) => `${id} ${usedAs(`l${level - 1}`)}`,
    ),
  ),
  styled: drawing(
    levels('mask', (below) => `<${LINE} style="mask: URL( '#%6c${below.slice(1)}' )"/>`),
  ),
  sheet: drawing(
    `<style>@media all { ${repeat(30, (index) => `.l${index} { mask: url(#l${index}) }`)} }</style>` +
      levels('mask', (below) => `<${LINE} class="${below}"/>`),
  ),
  frames: drawing(
    `<style>${repeat(30, (index) => `@keyframes l${index} { from, to { mask: url(#l${index}) } }`)}</style>` +
      levels('mask', (below) => `<${LINE} style="animation: ${below} 9s"/>`),
  ),
  inside: drawing(`<image href="${encoded(COPIES)}" width="90" height="90"/>`),
  named: drawing('&l;'.repeat(9000), `<!DOCTYPE svg [<!ENTITY l '${CIRCLE.repeat(900)}'>]>`),
  colours: drawing(
    repeat(9000, (index) => `<linearGradient id="l${index + 1}" href="#l${index}"/>`),
  ),
  dashes: drawing(`<path d="M0 45h90" stroke="red" stroke-dasharray="0.001"/>`.repeat(900)),
  lines: drawing(
    `<path d="M0 45h900000" transform="scale(.0001)" stroke="red" stroke-dasharray="1"/>`.repeat(
      900,
    ),
  ),
  corners: drawing(
    `<marker id="l"><path d="M0 0${'h9v9'.repeat(900)}"/></marker>`.repeat(9) +
      `<path d="M0 0${'h9v9'.repeat(900)}" marker-mid="url(#l)"/>`.repeat(90),
  ),
  effects: drawing(
    `<filter id="l">${'<feGaussianBlur stdDeviation="9"/>'.repeat(90)}</filter>` +
      `<path d="M0 0h90v90z" filter="url(#l)"/>`.repeat(90),
  ),
  columns: drawing(
    `<foreignObject width="90" height="90">${'<div xmlns="http://www.w3.org/1999/xhtml" style="columns: 2">La'.repeat(60)}${'</div>'.repeat(60)}</foreignObject>`,
  ),
  text: drawing(`<text id="l">${'La '.repeat(9000)}</text>${'<use href="#l"/>'.repeat(900)}`),
  moving: drawing(
    `<style>@keyframes fade { to { opacity: 0 } } g { animation: fade 1s infinite }</style>` +
      `<g><g id="l">${CIRCLE.repeat(200)}</g>${'<use href="#l"/>'.repeat(200)}</g>`,
  ),
};

const CUT = '<clipPath id="cut"><path d="M0 0h90v90H0z"/></clipPath>';
const COLOUR = '<linearGradient id="colour"><stop stop-color="teal"/></linearGradient>';

export const HONEST = {
  circles: drawing(
    repeat(
      60_000,
      (index) =>
        `<circle cx="${index % 90}" cy="${index % 89}" r="2" fill="#${100 + (index % 900)}"/>`,
    ),
  ),
  points: drawing(
    `${CUT}<path id="point" d="M0 0h2v2z"/>` +
      repeat(
        9000,
        (index) =>
          `<g clip-path="url(#cut)"><use href="#point" x="${index % 90}" y="${index % 89}"/></g>`,
      ),
  ),
  nested: drawing(
    `${CUT}${COLOUR}${'<g style="clip-path: url(#cut); fill: url(#colour)">'.repeat(12)}${CIRCLE.repeat(99)}${'</g>'.repeat(12)}`,
  ),
  classes: drawing(
    `<style>${repeat(60, (index) => `.c${index} { clip-path: url(#cut${index}) } .f${index} { fill: url(#colour) }`)}</style>${COLOUR}` +
      repeat(
        60,
        (index) =>
          `<clipPath id="cut${index}"><${LINE} class="f1"/></clipPath><g class="c${index}">${`<circle r="9" class="f${index}"/>`.repeat(9)}</g>`,
      ),
    `<!DOCTYPE svg [<!ENTITY ns "http://www.w3.org/2000/svg"><!ENTITY st "${'fill: red; '.repeat(20)}">]>`,
  ),
  badge: drawing(`<image href="${encoded(drawing(CIRCLE))}" width="90" height="90"/>`),
  shadows: drawing(
    `<filter id="shadow"><feDropShadow stdDeviation="1"/></filter>` +
      repeat(2000, (index) => `<circle cx="${index % 90}" r="2" filter="url(#shadow)"/>`),
  ),
  arrows: drawing(
    `<style>@layer lines { path { marker-end: url(#arrow) } }</style>` +
      `<marker id="arrow"><path d="M0 0h2v2z"/></marker><a href="#caf%E9"><${LINE}/></a>`,
  ),
  exported: drawing(
    String.raw`<g export-filename="C:\Users\Ada\plan (1).png" style="fill: red">${CIRCLE}</g>`,
  ),
  small: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1 1">${`<path d="M0 0h1" stroke-dasharray="0.01"/>`.repeat(900)}</svg>`,
};
