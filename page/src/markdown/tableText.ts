import type { MarkdownNode } from './markdownNode';

/** Named as files that hold it end. */
export type TableFormat = 'md' | 'csv' | 'tsv';

/** A table of a text, for wherever the person takes it. */
export function tableText({ children = [], align }: MarkdownNode, format: TableFormat): string {
  const rows = children.map((row) =>
    (align ?? []).map((_, index) => textOf(row.children?.[index])),
  );
  if (format === 'csv') return rows.map((row) => row.map(csvField).join(',')).join('\n');
  if (format === 'tsv')
    return rows
      .map((row) => row.map((text) => text.replaceAll(/[\t\n]/g, ' ')).join('\t'))
      .join('\n');
  const [head = [], ...others] = rows.map((row) =>
    row.map((text) => text.replaceAll(/[\\|]/g, '\\$&').replaceAll('\n', '<br>')),
  );
  const rule = (align ?? []).map((side) => (side ? RULES[side] : '---'));
  return [head, rule, ...others].map(line).join('\n');
}

const line = (cells: readonly string[]) => `| ${cells.join(' | ')} |`;

const RULES = { left: ':--', center: ':-:', right: '--:' };

const csvField = (text: string) => (/[",\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text);

function textOf(node: MarkdownNode | undefined): string {
  if (node?.type === 'break') return '\n';
  return node?.value ?? node?.children?.map(textOf).join('') ?? '';
}
