import { csvText, withoutFormula } from '../text/rowsToCsv';
import type { MarkdownNode } from './markdownNode';

/** Named as files that hold it end. */
export type TableFormat = 'md' | 'csv' | 'tsv';

/** A table of a text, for wherever the person takes it. */
export function tableText({ children = [], align }: MarkdownNode, format: TableFormat): string {
  const rows = children.map((row) =>
    (align ?? []).map((_, index) => textOf(row.children?.[index])),
  );
  if (format !== 'md') {
    const cells = rows.map((row) =>
      row.map((text) => (NUMBER.test(text) ? text : withoutFormula(text))),
    );
    return format === 'csv'
      ? csvText(cells)
      : cells
          .map((row) => row.map((text) => text.replaceAll(/[\t\n]/g, ' ')).join('\t'))
          .join('\n');
  }
  const [head = [], ...others] = rows.map((row) =>
    row.map((text) => text.replaceAll(/[\\|]/g, '\\$&').replaceAll('\n', '<br>')),
  );
  const rule = (align ?? []).map((side) => (side ? RULES[side] : '---'));
  return [head, rule, ...others].map(line).join('\n');
}

const line = (cells: readonly string[]) => `| ${cells.join(' | ')} |`;

const RULES = { left: ':--', center: ':-:', right: '--:' };

/** With nothing else behind its sign, "-12,50 €" can do no harm; nor can a lone "-". */
const NUMBER = /^[+-][\p{Nd}\p{Sc}\s.,'’٫٬%‰٪]*(?:\de[+-]?\d+)?$/iu;

function textOf(node: MarkdownNode | undefined): string {
  if (node?.type === 'break') return '\n';
  return node?.value ?? node?.children?.map(textOf).join('') ?? '';
}
