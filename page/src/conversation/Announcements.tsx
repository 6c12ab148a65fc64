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
  // Others may have written below it.
  const latest = useConversationState(({ messages }) =>
    messages.findLast(({ author, fromBotId }) => author === 'BOT' && fromBotId === undefined),
  );
  const heard = useRef<HTMLParagraphElement>(null);
  /** The answer before the one that is on its way; undefined while none is. */
  const before = useRef<string | null>(undefined);
  useEffect(() => {
    if (isGenerating) {
      heard.current!.textContent = '';
      if (before.current === undefined) before.current = latest?.live ? null : (latest?.id ?? null);
      return;
    }
    const isNew = before.current !== undefined && latest && latest.id !== before.current;
    if (isNew) heard.current!.textContent = shownText(latest.id);
    before.current = undefined;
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
