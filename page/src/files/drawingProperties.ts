type Property = [name: string, value: string];

/** These compare each element with all others. */
const SLOW_SELECTOR = /~(?!=)|:has/;
const MOST_COMPARED = 100_000_000;

/** What a drawing says of an element, in its attributes, its style and the style sheets. */
export function propertiesIn(drawing: Document): (element: Element) => Iterable<Property> {
  const sheets = readStyleSheets(drawing);
  return function* (element) {
    const styles = [...(sheets.get(element) ?? [])];
    for (const name of element.getAttributeNames()) {
      const value = element.getAttribute(name)!;
      if (name !== 'style') yield [name, value];
      else if (/[(\\]|dash/i.test(value)) styles.push((element as SVGElement).style);
    }
    for (const style of styles) {
      for (const name of style) yield [name, style.getPropertyValue(name)];
    }
  };
}

function readStyleSheets(drawing: Document): Map<Element, CSSStyleDeclaration[]> {
  const styles = new Map<Element, CSSStyleDeclaration[]>();
  const size = drawing.querySelectorAll('*').length;
  let compared = 0;
  for (const { textContent } of drawing.querySelectorAll('style')) {
    const sheet = new CSSStyleSheet();
    sheet.replaceSync(textContent);
    for (const rule of rulesIn(sheet)) {
      compared += size;
      if (compared > MOST_COMPARED || SLOW_SELECTOR.test(rule.cssText)) {
        throw new Error('This drawing would take too long to be understood.');
      }
      if (!(rule instanceof CSSStyleRule) || !/url\(|dash/.test(rule.cssText)) continue;
      for (const element of drawing.querySelectorAll(rule.selectorText)) {
        const before = styles.get(element);
        if (before) before.push(rule.style);
        else styles.set(element, [rule.style]);
      }
    }
  }
  return styles;
}

function* rulesIn({ cssRules }: CSSGroupingRule | CSSStyleSheet): Iterable<CSSRule> {
  for (const rule of cssRules) {
    yield rule;
    if ('cssRules' in rule) yield* rulesIn(rule as CSSGroupingRule);
  }
}
