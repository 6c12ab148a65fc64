import { ChainOfThought } from '../../kit/ChainOfThought';
import { MarkdownText } from '../../markdown/MarkdownText';
import { usePartRenderers, type PartRenderContext } from '../../messages/partRenderers';
import { partText } from '../../messages/partText';
import type { ReasoningBlockPart, TranscriptPart } from '../../messages/transcriptRow';
import { useT } from '../../text/translation';
import { useSurroundings } from './MessageContext';

interface MessagePartProps {
  part: TranscriptPart;
  context: PartRenderContext;
  onBotMention(botId: string): void;
}

/** One part of a message, by its kind. */
export function MessagePart({ part, context, onBotMention }: MessagePartProps) {
  const { peers } = useSurroundings();
  const { ToolActivityPart, UnclaimedResult } = usePartRenderers();
  const { streaming } = context;
  const speech = { streaming, mentionBots: peers, onBotMention };

  switch (part.type) {
    case 'text':
      return <MarkdownText source={partText(part)} {...speech} />;
    case 'work-note': {
      const note = partText(part);
      return note.trim() ? (
        <div
          data-work-note
          className="max-w-[72%] border-s-2 border-separator ps-3 text-sm text-muted"
        >
          <MarkdownText source={note} {...speech} />
        </div>
      ) : null;
    }
    case 'reasoning-block':
      return <ReasoningPart part={part} isStreaming={streaming} />;
    case 'tool-activity':
      return <ToolActivityPart part={part} context={context} />;
    case 'tool-result':
    case 'tool-error':
    case 'tool-output-denied':
      return <UnclaimedResult part={part} context={context} />;
    case 'delivery-receipts':
      return null;
    case 'unknown':
      return <UnsupportedPart type={part.name} />;
  }
}

const UnsupportedPart = ({ type }: { type: string }) => (
  <span hidden data-unsupported-part={type} />
);

function ReasoningPart({ part, isStreaming }: { part: ReasoningBlockPart; isStreaming: boolean }) {
  const t = useT();
  const isThinking = part.state === 'streaming';
  if (!part.text) return null;
  return (
    <ChainOfThought
      isStreaming={isThinking}
      data-reasoning={isThinking ? 'streaming' : 'settled'}
      className="max-w-[72%]"
    >
      <ChainOfThought.Trigger>
        {t(isThinking ? 'reasoning.thinking' : 'reasoning.thought')}
      </ChainOfThought.Trigger>
      <ChainOfThought.Content>
        <div
          data-reasoning-body
          className="max-h-80 overflow-y-auto border-s-2 border-separator ps-3"
        >
          <MarkdownText source={part.text} streaming={isStreaming} />
        </div>
      </ChainOfThought.Content>
    </ChainOfThought>
  );
}
