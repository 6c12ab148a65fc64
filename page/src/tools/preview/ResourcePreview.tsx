import { Whole, WholeText } from '../../kit/WholeText';
import { safeStringify } from '../../messages/toolText';
import { showHiddenCharacters } from '../../text/showHiddenCharacters';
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
  const readable = showHiddenCharacters(title);
  return (
    <div data-resource-preview={kind} data-selectable className="flex flex-col gap-2.5">
      {showTitle && (
        <p className="text-sm font-medium wrap-anywhere whitespace-pre-wrap">
          {kind === 'email' ? t('tools.preview.subject', { subject: readable }) : readable}
        </p>
      )}
      <ToolFieldList fields={fields} />
      {body !== undefined && (
        <div>
          {bodyIsHtml && <p className="mb-1 text-xs text-muted">{t('tools.preview.htmlSource')}</p>}
          <div className="tovrane-resource-body">
            <WholeText isProse>{body}</WholeText>
          </div>
        </div>
      )}
      {rows && (
        <Whole className="tovrane-resource-cells">
          <table>
            <tbody>
              {rows.map((cells, row) => (
                <tr key={row}>
                  {cells.map((cell, column) => (
                    <td key={column}>
                      {showHiddenCharacters(typeof cell === 'string' ? cell : safeStringify(cell))}
                    </td>
                  ))}
                </tr>
              ))}
            </tbody>
          </table>
        </Whole>
      )}
      {receipt !== undefined && (
        <p data-resource-receipt className="text-xs text-muted">
          {receipt}
        </p>
      )}
    </div>
  );
}
