import { useEffect, useRef } from 'react';
import { useConversationState } from '../chat/ConversationContext';
import { useT } from '../text/translation';

/** What has come in, for who hears the conversation: an answer once it is complete, a question at once. */
export function Announcements({ botName }: { botName: string }) {
  const t = useT();
  const needsApproval = useConversationState(({ approvals }) =>
    approvals.some(({ answered }) => !answered),
  );
  return (
    <div className="sr-only">
      <FinishedAnswer />
      <p role="alert">{needsApproval && t('transcript.needsApproval', { bot: botName })}</p>
    </div>
  );
}

function FinishedAnswer() {
  const isGenerating = useConversationState((state) => state.generating);
  const latest = useConversationState((state) => state.messages.at(-1));
  const heard = useRef<HTMLParagraphElement>(null);
  const wasGenerating = useRef(false);
  useEffect(() => {
    const hasFinished = wasGenerating.current && !isGenerating && latest?.author === 'BOT';
    if (isGenerating) heard.current!.textContent = '';
    else if (hasFinished) heard.current!.textContent = shownText(latest.id);
    wasGenerating.current = isGenerating;
  }, [isGenerating, latest]);
  return <p ref={heard} role="status" />;
}

/** As it is read on the screen: without the signs that make a word bold or a line a heading. */
const shownText = (messageId: string) =>
  Array.from(
    document.querySelectorAll<HTMLElement>(
      `[data-message="${CSS.escape(messageId)}"] [data-markdown-renderer]`,
    ),
    (text) => text.innerText,
  ).join('\n');
