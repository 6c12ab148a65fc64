import type { PartRenderers } from '../messages/partRenderers';
import { toolErrorText } from '../messages/toolText';
import type { ToolCallRow, UnclaimedResultPart } from '../messages/transcriptRow';
import { ToolLine } from './ToolLine';

/** How a call ended that the loaded history doesn't hold. */
export const UnclaimedResult: PartRenderers['UnclaimedResult'] = ({ part, context }) => (
  <ToolLine row={toolRowFromPart(part)} context={context} />
);

function toolRowFromPart(part: UnclaimedResultPart): ToolCallRow {
  const call = { type: 'tool-call', toolCallId: part.toolCallId, toolName: 'tool' } as const;
  switch (part.type) {
    case 'tool-result':
      return { ...call, status: 'ok', output: part.output };
    case 'tool-error':
      return { ...call, status: 'error', detail: toolErrorText(part.error) };
    case 'tool-output-denied':
      return { ...call, status: 'denied' };
  }
}
