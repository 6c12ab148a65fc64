import { Dropdown } from '@heroui/react';
import { Check, Copy, Download, Maximize2 } from 'lucide-react';
import { memo, useState, type ReactNode } from 'react';
import { lazyDialog } from '../kit/lazyView';
import { PlainIconButton } from '../kit/PlainIconButton';
import { PlainMenu } from '../kit/PlainMenu';
import { useCopied } from '../kit/useCopied';
import { useT } from '../text/translation';
import type { MarkdownNode } from './markdownNode';
import { saveText } from './saveText';
import { tableText, type TableFormat } from './tableText';

const COPIED_MS = 1400;

interface MarkdownTableProps {
  node: MarkdownNode;
  drawCell(cell: MarkdownNode): ReactNode;
}

export function MarkdownTable({ node, drawCell }: MarkdownTableProps) {
  return (
    <div data-markdown="table-wrapper">
      <TableActions node={node} drawCell={drawCell} />
      <div data-markdown="table-body">
        <PlainTable node={node} drawCell={drawCell} />
      </div>
    </div>
  );
}

export function PlainTable({ node, drawCell }: MarkdownTableProps) {
  const [head, ...rows] = node.children ?? [];
  return (
    <table data-markdown="table">
      <thead>{head && <TableRow row={head} align={node.align} drawCell={drawCell} isHead />}</thead>
      <tbody>
        {rows.map((row, index) => (
          <TableRow key={index} row={row} align={node.align} drawCell={drawCell} />
        ))}
      </tbody>
    </table>
  );
}

interface TableRowProps {
  row: MarkdownNode;
  align: MarkdownNode['align'];
  drawCell(cell: MarkdownNode): ReactNode;
  isHead?: boolean;
}

const TableRow = memo(function TableRow({ row, align, drawCell, isHead = false }: TableRowProps) {
  const Cell = isHead ? 'th' : 'td';
  return (
    <tr>
      {align?.map((side, index) => {
        const cell = row.children?.[index];
        return (
          <Cell key={index} style={side ? { textAlign: side } : undefined}>
            {cell && drawCell(cell)}
          </Cell>
        );
      })}
    </tr>
  );
});

const LazyTableDialog = lazyDialog(
  () => import('./TableDialog').then(({ TableDialog }) => TableDialog),
  ({ onClose }) => onClose,
);

function TableActions({ node, drawCell }: MarkdownTableProps) {
  const t = useT();
  const { copied, copy } = useCopied<'table'>(COPIED_MS);
  const [isInFull, setInFull] = useState(false);
  return (
    <div data-markdown="table-actions">
      <PlainMenu
        label={t(copied ? 'markdown.controls.copied' : 'markdown.controls.copyTable')}
        icon={copied ? <Check aria-hidden className="text-success" /> : <Copy aria-hidden />}
        onAction={(format) => void copy('table', tableText(node, format as TableFormat))}
      >
        {COPIES.map(({ id, text }) => (
          <Dropdown.Item key={id} id={id} textValue={t(text)}>
            {t(text)}
          </Dropdown.Item>
        ))}
      </PlainMenu>
      <PlainMenu
        label={t('markdown.controls.downloadTable')}
        icon={<Download aria-hidden />}
        onAction={(format) => saveText(tableText(node, format as TableFormat), `table.${format}`)}
      >
        {DOWNLOADS.map(({ id, text }) => (
          <Dropdown.Item key={id} id={id} textValue={t(text)}>
            {t(text)}
          </Dropdown.Item>
        ))}
      </PlainMenu>
      <PlainIconButton
        label={t('markdown.controls.viewFullscreen')}
        onClick={() => setInFull(true)}
      >
        <Maximize2 aria-hidden />
      </PlainIconButton>
      {isInFull && (
        <LazyTableDialog node={node} drawCell={drawCell} onClose={() => setInFull(false)} />
      )}
    </div>
  );
}

const COPIES = [
  { id: 'md', text: 'markdown.controls.copyTableAsMarkdown' },
  { id: 'csv', text: 'markdown.controls.copyTableAsCsv' },
  { id: 'tsv', text: 'markdown.controls.copyTableAsTsv' },
] as const;

const DOWNLOADS = [
  { id: 'csv', text: 'markdown.controls.downloadTableAsCsv' },
  { id: 'md', text: 'markdown.controls.downloadTableAsMarkdown' },
] as const;
