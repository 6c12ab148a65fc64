type Property = [name: string, value: string];

/** These compare each element with all others. */
const SLOW_SELECTOR = /~(?!=)|:has/;
const MOST_COMPARED = 10_000_000;

/** What a drawing says of an element, in its attributes, its style and the style sheets. */
export function propertiesIn(drawing: Document): (element: Element) => Iterable<Property> {
  const sheets = readStyleSheets(drawing);
  return function* (element) {
    const styles = [...(sheets.get(element) ?? [])];
    for (const name of element.getAttributeNames()) {
      if (name !== 'style') yield [name, element.getAttribute(name)!];
      // What isn't drawn, as notes of a drawing program, has none.
      else if ('style' in element) styles.push(element.style as CSSStyleDeclaration);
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
    for (const { selectorText, style, cssText } of styleRulesIn(sheet)) {
      compared += SLOW_SELECTOR.test(selectorText) ? size ** 2 : size;
      if (compared > MOST_COMPARED) throw new Error('This would take too long to be understood.');
      if (!/url\(|dash|filter/.test(cssText)) continue;
      const meant = drawing.querySelectorAll(selectorText);
      compared += 10 * meant.length;
      for (const element of meant) {
        const before = styles.get(element);
        if (before) before.push(style);
        else styles.set(element, [style]);
      }
    }
  }
  return styles;
}

function styleRulesIn({ cssRules }: Pick<CSSGroupingRule, 'cssRules'>): CSSStyleRule[] {
  return Array.from(cssRules).flatMap((rule) => {
    if (rule instanceof CSSConditionRule || rule instanceof CSSLayerBlockRule)
      return styleRulesIn(rule);
    const isReferring = /url\(\s*["']?#/.test(rule.cssText);
    if (rule instanceof CSSStyleRule && (rule.cssRules.length === 0 || !isReferring)) return [rule];
    if (isReferring) throw new Error('No drawing program refers to parts in rules like this.');
    return [];
  });
}
