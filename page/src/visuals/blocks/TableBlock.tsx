/*
 * Draws tables whose rows can be sorted by pressing a column's heading, either with a filter and
 * copy buttons or bare. Both forms keep the sort themselves, have shownRows work out the visible
 * rows, and pass the result to one shared table that holds no state of its own. A press on a
 * heading sends the next sort back up, which leads to new rows. The copy buttons take the same
 * rows as the table, so a copy has the filter and the order that are on screen.
 */
import type { VisualAlign, VisualCell, VisualTableBlock } from '@tovrane/shared/visuals';
import { ArrowDown, ArrowUp, FileSpreadsheet, Hash } from 'lucide-react';
import { useMemo, useState } from 'react';
import { copyText } from '../../kit/copyText';
import { Figure } from '../../kit/Figure';
import { SearchBox } from '../../kit/SearchBox';
import { useCopied } from '../../kit/useCopied';
import { rowsToCsv } from '../../text/rowsToCsv';
import { useT } from '../../text/translation';
import { formatValueWithUnit } from '../charts/chartText';
import { Block } from './Block';
import { COPIED_MS, CopyButton } from './CopyButton';
import { tableToMarkdown } from './exportTable';
import { isNumericColumn, nextSort, shownRows, type TableSort } from './tableRows';

/**
 * A table needs more rows than this to get the filter, so the first with one has seven.
 */
const ROWS_WITHOUT_FILTER = 6;

/** Rows that the person can sort, filter and take along as they see them. */
export function TableBlock({ block }: { block: VisualTableBlock }) {
  const t = useT();
  const [query, setQuery] = useState('');
  const [sort, setSort] = useState<TableSort | null>(null);
  // One state serves both buttons and holds the name of the last copy, so at most one of them
  // shows that it has copied.
  const { copied, copy } = useCopied<'csv' | 'markdown'>(COPIED_MS, copyText);
  // Worked out once for the table and both copies. Sorting or filtering again from block.rows, and
  // not from the last result, lets the original order come back.
  const rows = useMemo(() => shownRows(block.rows, query, sort), [block.rows, query, sort]);

  // The filter box depends on the number of rows in the block, not of those found. Otherwise it
  // would vanish while someone types, as soon as few enough rows were left.
  return (
    <Block
      kind="table"
      title={block.title}
      controls={
        <div className="flex items-center gap-0.5">
          {block.rows.length > ROWS_WITHOUT_FILTER && (
            <SearchBox
              label={t('visuals.filterLabel')}
              placeholder={t('visuals.filterPlaceholder')}
              value={query}
              onChange={setQuery}
              size="xs"
              variant="secondary"
              className="me-1 w-44"
            />
          )}
          <CopyButton
            label={t('visuals.copyCsv')}
            isCopied={copied === 'csv'}
            onPress={() => void copy('csv', rowsToCsv(block.cols, rows))}
          >
            <FileSpreadsheet />
          </CopyButton>
          <CopyButton
            label={t('visuals.copyMarkdown')}
            isCopied={copied === 'markdown'}
            onPress={() => void copy('markdown', tableToMarkdown({ ...block, rows }))}
          >
            <Hash />
          </CopyButton>
        </div>
      }
    >
      <DataTable block={block} rows={rows} sort={sort} onSort={setSort} />
    </Block>
  );
}

interface PlainTableProps {
  block: VisualTableBlock;
  /** Of every number in it. */
  unit?: string;
}

/** The same without anything around it. */
export function PlainTable({ block, unit }: PlainTableProps) {
  const [sort, setSort] = useState<TableSort | null>(null);
  // There is no filter here, so the query is fixed as empty and every row stays.
  const rows = useMemo(() => shownRows(block.rows, '', sort), [block.rows, sort]);
  return <DataTable block={block} unit={unit} rows={rows} sort={sort} onSort={setSort} />;
}

/**
 * The rows here are those to show, already filtered and sorted, while block.rows still has all of
 * them.
 */
interface DataTableProps extends PlainTableProps {
  rows: VisualTableBlock['rows'];
  sort: TableSort | null;
  onSort(sort: TableSort | null): void;
}

function DataTable({ block, unit, rows, sort, onSort }: DataTableProps) {
  const t = useT();
  const { cols, align, rows: allRows } = block;
  // Judged by all rows of the block, so a column doesn't change its alignment when the filter
  // hides the one text in it.
  const numeric = useMemo(
    () => cols.map((_, column) => isNumericColumn(allRows, column)),
    [cols, allRows],
  );

  return (
    <div className="tovrane-table-box" data-selectable>
      <table className="tovrane-table">
        <thead>
          <tr>
            {cols.map((label, column) => {
              // Null for every column but the sorted one, which alone gets an arrow and an
              // aria-sort other than “none”.
              const direction = sort?.column === column ? sort.direction : null;
              const Arrow = direction === 'asc' ? ArrowUp : ArrowDown;
              return (
                <th
                  // Columns may share a label, and none of them moves.
                  key={column}
                  scope="col"
                  aria-sort={
                    direction ? (direction === 'asc' ? 'ascending' : 'descending') : 'none'
                  }
                  className={cellAlignClass(align?.[column], numeric[column]!)}
                >
                  <button
                    type="button"
                    aria-label={t('visuals.sortBy', { column: label })}
                    onClick={() => onSort(nextSort(sort, column))}
                  >
                    <bdi>{label}</bdi>
                    {direction && <Arrow aria-hidden className="size-3 shrink-0" />}
                  </button>
                </th>
              );
            })}
          </tr>
        </thead>
        <tbody>
          {rows.length === 0 && (
            <tr>
              <td colSpan={cols.length} className="py-6 text-center text-muted">
                {t('visuals.noMatchingRows')}
              </td>
            </tr>
          )}
          {rows.map((row, index) => (
            <tr key={index}>
              {cols.map((_, column) => {
                // A row may be shorter than the list of columns; its missing cells are then shown
                // like null ones.
                const cell = row[column] ?? null;
                // In a mixed column a number still goes to the end side, although the heading and
                // the texts keep to the start, unless the block sets an alignment.
                const isNumeric = numeric[column]! || typeof cell === 'number';
                return (
                  <td key={column} className={cellAlignClass(align?.[column], isNumeric)}>
                    <CellText cell={cell} unit={unit} />
                  </td>
                );
              })}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

const ALIGN_CLASSES = { l: 'text-start', c: 'text-center', r: 'text-end' };

/**
 * An alignment given by the block wins over the guess from the content.
 */
const cellAlignClass = (align: VisualAlign | undefined, isNumeric: boolean): string =>
  ALIGN_CLASSES[align ?? (isNumeric ? 'r' : 'l')];

/**
 * The order of the checks leaves only numbers for the last line, so the unit is never put after a
 * text, a yes or a no. Zero is a number like any other and gets no dash.
 */
function CellText({ cell, unit }: { cell: VisualCell; unit: string | undefined }) {
  const t = useT();
  if (cell === null) return <span className="text-muted">—</span>;
  if (typeof cell === 'boolean') return t(cell ? 'visuals.yes' : 'visuals.no');
  if (typeof cell === 'string') return <bdi>{cell}</bdi>;
  return <Figure>{formatValueWithUnit(cell, unit)}</Figure>;
}
