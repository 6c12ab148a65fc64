import { safeStringify } from '../../messages/toolText';
import { useT } from '../../text/translation';
import { ToolFieldList } from '../ToolFieldList';
import type { ResourcePreviewData } from './connectedAppPreview';

interface ResourcePreviewProps {
  preview: ResourcePreviewData;
  /** For where no heading says it. */
  showTitle?: boolean;
}

/** An email or a file of a connected app, as far as it can be shown here. */
export function ResourcePreview({ preview, showTitle = false }: ResourcePreviewProps) {
  const t = useT();
  const { kind, title, fields, body, bodyIsHtml, rows, receipt } = preview;
  return (
    <div data-resource-preview={kind} data-selectable className="flex flex-col gap-2.5">
      {showTitle && (
        <p className="text-sm font-medium wrap-anywhere">
          {kind === 'email' ? t('tools.preview.subject', { subject: title }) : title}
        </p>
      )}
      <ToolFieldList fields={fields} />
      {body !== undefined && (
        <div>
          {bodyIsHtml && <p className="mb-1 text-xs text-muted">{t('tools.preview.htmlSource')}</p>}
          <pre dir="auto" className="tovrane-tool-preview tovrane-resource-body">
            {body}
          </pre>
        </div>
      )}
      {rows && (
        <div className="tovrane-resource-cells">
          <table>
            <tbody>
              {rows.map((cells, row) => (
                <tr key={row}>
                  {cells.map((cell, column) => (
                    <td key={column}>
                      {typeof cell === 'object' ? cell && safeStringify(cell) : String(cell)}
                    </td>
                  ))}
                </tr>
              ))}
            </tbody>
          </table>
        </div>
      )}
      {receipt !== undefined && (
        <p data-resource-receipt className="text-xs text-muted">
          {receipt}
        </p>
      )}
    </div>
  );
}
