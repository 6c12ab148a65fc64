import { useMemo } from 'react';
import { parseCsv } from '../../files/model/parseCsv';
import { useT } from '../../text/translation';

const CELL = 'border-b border-separator px-3 py-1.5 text-start align-top whitespace-nowrap';

/** The first rows of a table, under the names of its columns. */
export function CsvPreviewTable({ text }: { text: string }) {
  const t = useT();
  const {
    rows: [names = [], ...rows],
    truncated,
  } = useMemo(() => parseCsv(text), [text]);
  return (
    <>
      <div tabIndex={0} className="max-h-130 overflow-auto">
        <table className="w-full border-separate border-spacing-0 text-xs">
          <thead className="sticky top-0 bg-surface">
            <tr>
              {names.map((name, column) => (
                <th key={column} className={`${CELL} font-medium`}>
                  {name}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {rows.map((cells, row) => (
              <tr key={row}>
                {cells.map((cell, column) => (
                  <td key={column} className={CELL}>
                    {cell}
                  </td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </div>
      {truncated && (
        <p className="px-3 py-2 text-xs text-muted">
          {t('work.deliverablePane.showingTheFirstRowsDownload')}
        </p>
      )}
    </>
  );
}
