/*
 * Draws one tool call as a line with mark, title, path and status, which opens to show the
 * details. Name and registry give the title and kind, while the call and its context give the
 * status. These steer what else appears: progress while it runs, an explanation when it fails, a
 * button for calls of the computer kind. Progress is read from the conversation state by the
 * call's id, apart from the line itself.
 */
import { Button, Disclosure } from '@heroui/react';
import { useConversationState } from '../chat/ConversationContext';
import { OnceOpened } from '../kit/OnceOpened';
import type { PartRenderContext } from '../messages/partRenderers';
import { isSandboxPath } from '../messages/sandboxPaths';
import type { ToolCallRow } from '../messages/transcriptRow';
import { useT } from '../text/translation';
import { AnswerNote } from './AnswerNote';
import { codingProgressText } from './codingProgressText';
import { InternalPathHint } from './InternalPathHint';
import { describeTool } from './model/describeTool';
import { toolArtwork } from './toolArtwork';
import { toolCallOutcome } from './toolCallOutcome';
import { ToolDetailBody } from './ToolDetails';
import { isFailure, toolFailureText } from './toolFailureText';
import { inputPath, sandboxPathLabel } from './model/toolFields';
import { ToolMark } from './ToolMark';
import { ToolStatusPill } from './ToolStatusPill';

interface ToolLineProps {
  row: ToolCallRow;
  context: PartRenderContext;
}

/** What a bot did on the way, in one line that opens. */
export function ToolLine({ row, context }: ToolLineProps) {
  const t = useT();
  const { toolName, input } = row;
  // Looked up by the tool's name, not by this call's input. Two calls of one tool therefore look
  // alike but for the path and the status beside the title.
  const { kind, title } = describeTool(toolName, context.tools);
  // The attribute, the pill, the progress and the failure text all go by this one value, so they
  // agree within a render.
  const status = toolCallOutcome(row, context);
  // Undefined where the input names no path. The line shows its label, and only a sandbox path
  // gets the hint with the whole path, which stands outside the trigger.
  const path = inputPath(input);

  return (
    <div
      className="tovrane-tool-line"
      data-tool-call={toolName}
      data-tool-status={status}
      data-tool-line
    >
      <Disclosure>
        <div className="flex min-h-7 items-center gap-2">
          <Disclosure.Heading className="min-w-0">
            <Disclosure.Trigger className="tovrane-tool-disclosure">
              <ToolMark kind={kind} artwork={toolArtwork(row, kind)} variant="line" />
              <span className="truncate" title={title}>
                {title}
              </span>
              {path !== undefined && (
                <code className="max-w-[45%] shrink-0 truncate text-xs">
                  {sandboxPathLabel(path)}
                </code>
              )}
              <Disclosure.Indicator className="ms-0 size-3.5" />
            </Disclosure.Trigger>
          </Disclosure.Heading>
          {path !== undefined && isSandboxPath(path) && <InternalPathHint path={path} />}
          {kind === 'computer' && context.onViewComputer && (
            <Button
              variant="ghost"
              size="sm"
              className="tovrane-tool-view"
              onPress={context.onViewComputer}
            >
              {t('tools.viewComputer')}
            </Button>
          )}
          <ToolStatusPill status={status} />
        </div>
        {status === 'running' && <CodingProgress toolCallId={row.toolCallId} />}
        {isFailure(status) && (
          <p data-selectable className="tovrane-tool-line-note">
            <bdi>{toolFailureText(row, status, t)}</bdi>
          </p>
        )}
        <AnswerNote answer={row.answer} />
        <Disclosure.Content>
          <OnceOpened>
            <ToolDetailBody row={row} status={status} />
          </OnceOpened>
        </Disclosure.Content>
      </Disclosure>
    </div>
  );
}

/** By itself, so that a step redraws one line. */
function CodingProgress({ toolCallId }: { toolCallId: string }) {
  const t = useT();
  // The map is keyed by tool call id. A call that has reported nothing yet finds no entry and
  // draws nothing, and so does an empty text.
  const progress = useConversationState((state) => state.codingProgress.get(toolCallId));
  const text = progress && codingProgressText(progress, t);
  return text ? (
    <p data-coding-progress className="text-xs text-muted tabular-nums">
      {text}
    </p>
  ) : null;
}
