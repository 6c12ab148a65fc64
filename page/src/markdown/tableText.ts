import { rowsToCsv, withoutFormula, type Cell } from '../text/rowsToCsv';
import type { MarkdownNode } from './markdownNode';

/** Named as files that hold it end. */
export type TableFormat = 'md' | 'csv' | 'tsv';

/** A table of a text, for wherever the person takes it. */
export function tableText({ children = [], align }: MarkdownNode, format: TableFormat): string {
  const rows = children.map((row) =>
    (align ?? []).map((_, index) => textOf(row.children?.[index])),
  );
  if (format === 'csv')
    return rowsToCsv(
      rows[0] ?? [],
      rows.slice(1).map((row) => row.map(cellOf)),
    );
  if (format === 'tsv')
    return rows
      .map((row) =>
        row.map((text) => withoutFormula(cellOf(text)).replaceAll(/[\t\n]/g, ' ')).join('\t'),
      )
      .join('\n');
  const [head = [], ...others] = rows.map((row) =>
    row.map((text) => text.replaceAll(/[\\|]/g, '\\$&').replaceAll('\n', '<br>')),
  );
  const rule = (align ?? []).map((side) => (side ? RULES[side] : '---'));
  return [head, rule, ...others].map(line).join('\n');
}

const line = (cells: readonly string[]) => `| ${cells.join(' | ')} |`;

const RULES = { left: ':--', center: ':-:', right: '--:' };

/** "-12.50" is no formula. Without a sign nothing is taken for one, and "007" stays as it is. */
const cellOf = (text: string): Cell => (/^[+-]\d+(\.\d+)?$/.test(text) ? Number(text) : text);

function textOf(node: MarkdownNode | undefined): string {
  if (node?.type === 'break') return '\n';
  return node?.value ?? node?.children?.map(textOf).join('') ?? '';
}
