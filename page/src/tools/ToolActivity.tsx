/*
 * Draws the tool calls of one transcript part. Calls in which a template is found become cards in
 * a grid; those without a preview become a single line or, from two on, a group that opens. The
 * outcome of the calls is summed up in one status attribute on the wrapper. The context is handed
 * down unchanged, and its streaming flag decides whether the group stands open.
 */
import { useState } from 'react';
import { ChatToolGroup } from '../kit/ChatToolGroup';
import { OnceOpened } from '../kit/OnceOpened';
import {
  usePartRenderers,
  type PartRenderContext,
  type PartRenderers,
  type ShownToolStatus,
} from '../messages/partRenderers';
import type { ToolActivity, ToolCallRow, TranscriptPart } from '../messages/transcriptRow';
import { useT } from '../text/translation';
import { collapseRepeatedCalls, type RepeatedCall } from './collapseRepeatedCalls';
import type { ToolRegistry } from './model/describeTool';
import { nativeTool } from './model/nativeTools';
import { hasToolPreview } from './model/outputTools';
import { connectedAppPreview } from './preview/connectedAppPreview';
import { foundTemplate } from './template/foundTemplate';
import { TemplateResultCard } from './template/TemplateResultCard';
import { toolCallOutcome } from './toolCallOutcome';
import { isFailure } from './toolFailureText';
import { ToolLine } from './ToolLine';
import { ToolOutputCard } from './ToolOutputCard';
import './tools.css';

/** What is no template has nothing to show. */
const isCard = (row: ToolCallRow, tools?: ToolRegistry) =>
  hasToolPreview(row, tools) && foundTemplate(row) !== null;

/** Whether a part holds something that a bot made for the person. */
export const isPartAlwaysShown = (part: TranscriptPart): boolean =>
  part.type === 'tool-activity' && part.calls.some((row) => isCard(row));

/** What a bot did in one go: what it made as cards, the rest as one line. */
export const ToolActivityPart: PartRenderers['ToolActivityPart'] = ({ part, context }) => {
  const { tools, showWork } = context;
  const outputs = part.calls.filter((row) => isCard(row, tools));
  // This isn't the inverse of the line above: a call with a preview but no template falls in
  // neither list and isn't drawn. Without showWork this list is empty, and only cards remain.
  const others = showWork ? part.calls.filter((row) => !hasToolPreview(row, tools)) : [];
  // Two are enough to tell none, one and several apart.
  const [first, second] = others;
  if (outputs.length === 0 && !first) return null;

  return (
    <div data-tool-activity data-tool-activity-status={activityStatus(part, context)}>
      {outputs.length > 0 && (
        <div className="tovrane-output-grid">
          {collapseRepeatedCalls(outputs, context).map((call) => (
            <ToolPart key={call.row.toolCallId} {...call} context={context} />
          ))}
        </div>
      )}
      {second ? (
        <ToolActionsGroup rows={others} context={context} />
      ) : (
        first && <ToolLine row={first} context={context} />
      )}
    </div>
  );
};

/**
 * The most pressing state wins: running, then waiting for approval, then failure. One failed and
 * one running call give "running"; once the second ends well, they give "issue". Calls that aren't
 * drawn count too.
 */
function activityStatus({ calls }: ToolActivity, context: PartRenderContext) {
  const statuses = calls.map((row) => toolCallOutcome(row, context));
  if (statuses.includes('running')) return 'running';
  if (statuses.includes('awaiting-approval')) return 'approval';
  return statuses.some(isFailure) ? 'issue' : 'complete';
}

/**
 * The check for a native visual tool comes before the one for a template, so such a call goes to
 * Visual even though a template was found in it.
 */
function ToolPart({ row, count, context }: RepeatedCall & { context: PartRenderContext }) {
  const { Visual } = usePartRenderers();
  const status = toolCallOutcome(row, context);
  const template = foundTemplate(row);
  return (
    <div className={isTile(row, status) ? 'tovrane-output-tile' : 'tovrane-output-wide'}>
      {nativeTool(row.toolName)?.card === 'visual' ? (
        <Visual row={row} status={status} />
      ) : template ? (
        <TemplateResultCard input={row.input} template={template} />
      ) : (
        <ToolOutputCard row={row} context={context} count={count} />
      )}
    </div>
  );
}

/** A file that there is little to tell of stands beside others. */
function isTile({ toolName, input, output }: ToolCallRow, status: ShownToolStatus): boolean {
  // The narrow class needs a preview that is no e-mail and has no body. An empty string is still a
  // body here, as only undefined counts as none.
  const preview = connectedAppPreview(toolName, input, output, status);
  return preview !== undefined && preview.kind !== 'email' && preview.body === undefined;
}

interface ToolActionsGroupProps {
  rows: readonly ToolCallRow[];
  context: PartRenderContext;
}

/** Open while the bot is at it, closed when it is done; the person may do as they like. */
function ToolActionsGroup({ rows, context }: ToolActionsGroupProps) {
  const t = useT();
  const { streaming } = context;
  const [isExpanded, setExpanded] = useState(streaming);
  const [wasStreaming, setWasStreaming] = useState(streaming);
  // Setting state while rendering makes React render again at once, before the old state is
  // painted. This runs only when streaming flips, so what the person opened or closed in between
  // stays until then. The previous value has to be stored in the same branch, or the condition
  // would stay true and the render would loop.
  if (streaming !== wasStreaming) {
    setWasStreaming(streaming);
    setExpanded(streaming);
  }
  return (
    <ChatToolGroup isActive={streaming} isExpanded={isExpanded} onExpandedChange={setExpanded}>
      <ChatToolGroup.Trigger className="tovrane-tool-disclosure">
        {t('tools.actions', { count: rows.length })}
      </ChatToolGroup.Trigger>
      <ChatToolGroup.Content>
        <OnceOpened>
          {rows.map((row) => (
            <ToolLine key={row.toolCallId} row={row} context={context} />
          ))}
        </OnceOpened>
      </ChatToolGroup.Content>
    </ChatToolGroup>
  );
}
