import type { Message, ReasoningMessage } from '@ag-ui/core';
import type { MessageGroup } from './groupMessages';
import { isToolCaller } from './groupMessages';
import { messageMetadata, runNotes } from './messageMetadata';
import { toolCallRows, toolResultPart, type ApprovalState } from './toolCallRows';
import type { TranscriptPart } from './transcriptRow';

export interface GroupState {
  live: boolean;
  /** The text is said on the way to an answer. */
  isWorkNote: boolean;
  approvals: readonly ApprovalState[];
}

/** What a group shows, in order: thoughts, words, tools, and the rest. */
export function messageParts(
  { message, reasoning, results }: MessageGroup,
  { live, isWorkNote, approvals }: GroupState,
): TranscriptPart[] {
  if (message.role === 'reasoning') return mergeReasoningParts([...reasoning, message], live);
  if (message.role === 'tool') return [toolResultPart(message)];
  const calls = isToolCaller(message) ? toolCallRows(message, results, approvals) : [];
  return [
    ...mergeReasoningParts(reasoning, live),
    ...contentParts(message, isWorkNote),
    ...(calls.length > 0 ? [{ type: 'tool-activity' as const, calls }] : []),
    ...unknownParts(message),
  ];
}

function mergeReasoningParts(
  messages: readonly ReasoningMessage[],
  live: boolean,
): TranscriptPart[] {
  const text = messages
    .map(({ content }) => content)
    .filter((thought) => typeof thought === 'string' && thought !== '')
    .join('\n\n');
  return text ? [{ type: 'reasoning-block', text, ...(live && { state: 'streaming' }) }] : [];
}

function contentParts(message: Message, isWorkNote: boolean): TranscriptPart[] {
  const { author } = messageMetadata(message);
  const textPart = (text: string): TranscriptPart =>
    isWorkNote && author === 'BOT'
      ? { type: 'work-note', text }
      : { type: 'text', text, ...(author === 'USER' && { verbatim: true }) };

  const { content } = message;
  if (typeof content === 'string') return content ? [textPart(content)] : [];
  if (!Array.isArray(content)) return [];
  return content.map((element) =>
    element.type === 'text' && typeof element.text === 'string'
      ? textPart(element.text)
      : { type: 'unknown', name: element.type },
  );
}

function unknownParts(message: Message): TranscriptPart[] {
  const { structuredOutput, uiResources = [] } = runNotes(message);
  const names = uiResources.map((resource) => nameOf(resource) ?? 'ui-resource');
  if (structuredOutput) names.unshift(nameOf(structuredOutput) ?? 'structured-output');
  return names.map((name) => ({ type: 'unknown', name }));
}

const nameOf = (value: unknown): string | undefined =>
  typeof value === 'object' && value !== null && 'type' in value && typeof value.type === 'string'
    ? value.type
    : undefined;
