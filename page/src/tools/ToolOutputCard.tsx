/*
 * Draws one call and its result inside a ToolCard. If connectedAppPreview gives a preview, that
 * supplies the kind, the title and the content; otherwise they come from the tool's descriptor and
 * the fields of the input. A failure text, the person's answer and a footer follow. The footer
 * holds the details and, when the preview has an address, a button that opens it through the shell
 * bridge.
 */
import { Button } from '@heroui/react';
import { ExternalLink } from 'lucide-react';
import { shellBridgeClient } from '../bridge/bridgeClients';
import type { PartRenderContext } from '../messages/partRenderers';
import type { ToolCallRow } from '../messages/transcriptRow';
import { useT } from '../text/translation';
import { AnswerNote } from './AnswerNote';
import { describeTool } from './model/describeTool';
import { connectedAppPreview } from './preview/connectedAppPreview';
import { ResourcePreview } from './preview/ResourcePreview';
import { toolSourceLabel } from './preview/toolSourceLabel';
import { toolArtwork } from './toolArtwork';
import { toolCallOutcome } from './toolCallOutcome';
import { ToolCard } from './ToolCard';
import { ToolDetailsDisclosure } from './ToolDetails';
import { isFailure, toolFailureText } from './toolFailureText';
import { ToolFieldList } from './ToolFieldList';
import { scalarInputFields } from './model/toolFields';

interface ToolOutputCardProps {
  row: ToolCallRow;
  context: PartRenderContext;
  count?: number | undefined;
}

/** What a call has made for the person. */
export function ToolOutputCard({ row, context, count }: ToolOutputCardProps) {
  const t = useT();
  const { toolName, input, output } = row;
  // Worked out first because the preview depends on it.
  const status = toolCallOutcome(row, context);
  const descriptor = describeTool(toolName, context.tools);
  const preview = connectedAppPreview(toolName, input, output, status);
  // Both come from the same source, so a preview's title is never paired with the descriptor's
  // kind. The kind also goes into the choice of artwork and decides the header in ToolCard: a
  // preview of kind "document" gets the two-row header even if the tool itself is of another kind.
  const { kind, title } = preview ?? descriptor;
  // Held in a const so that TypeScript still knows inside the press handler that it isn't
  // undefined. Without a preview there is no address, and the button is left out.
  const address = preview?.url;

  return (
    <div data-tool-call={toolName} data-tool-status={status}>
      <ToolCard
        kind={kind}
        title={title}
        source={toolSourceLabel(toolName, preview, descriptor)}
        status={status}
        artwork={toolArtwork(row, kind)}
        count={count}
      >
        {preview ? (
          <ResourcePreview preview={preview} />
        ) : (
          <ToolFieldList fields={scalarInputFields(input)} />
        )}
        {isFailure(status) && (
          <div data-tool-result-preview>
            <p className="mb-1 text-xs text-muted">
              {t(status === 'error' ? 'tools.whatWentWrong' : 'tools.detail.result')}
            </p>
            <pre data-selectable data-result-status={status} className="tovrane-tool-preview">
              {/* As wide as its text, which so begins below its caption also where people read from the right. */}
              <span dir="auto" className="block w-fit">
                {toolFailureText(row, status, t)}
              </span>
            </pre>
          </div>
        )}
        <AnswerNote answer={row.answer} />
        <footer className="tovrane-tool-footer">
          <ToolDetailsDisclosure row={row} status={status} />
          {address !== undefined && (
            <Button
              variant="ghost"
              size="sm"
              className="tovrane-tool-open"
              aria-label={t('tools.openResource', { title })}
              onPress={() => void shellBridgeClient.open(address)}
            >
              {t('tools.open')}
              <ExternalLink aria-hidden="true" size={14} />
            </Button>
          )}
        </footer>
      </ToolCard>
    </div>
  );
}
