import { welcomeCopyFor } from '@tovrane/shared/welcome';
import { useState } from 'react';
import { FailureLine } from '../../kit/FailureLine';
import { PromptSuggestion } from '../../kit/PromptSuggestion';
import { useLocale, useT } from '../../text/translation';
import type { WelcomeReply } from './welcomeChoice';

interface WelcomeRepliesProps {
  replies: readonly WelcomeReply[];
  /** Rejects when the answer did not arrive. */
  onReply(reply: WelcomeReply, words: string): Promise<void>;
}

/** What a person can say to the main assistant with one press. */
export function WelcomeReplies({ replies, onReply }: WelcomeRepliesProps) {
  const t = useT();
  const copy = welcomeCopyFor(useLocale());
  const [isBusy, setBusy] = useState(false);
  const [hasFailed, setFailed] = useState(false);

  async function reply(choice: WelcomeReply) {
    setBusy(true);
    setFailed(false);
    await onReply(choice, copy.replies[choice]).catch(() => setFailed(true));
    setBusy(false);
  }

  return (
    <div className="flex flex-col items-end pt-4">
      <PromptSuggestion role="group" aria-label={t('experience.welcome.replies')}>
        <PromptSuggestion.Items className="justify-end">
          {replies.map((choice) => (
            <PromptSuggestion.Item
              key={choice}
              showEndIcon={false}
              isDisabled={isBusy}
              onPress={() => reply(choice)}
              className="tovrane-welcome-choice"
            >
              {copy.replies[choice]}
            </PromptSuggestion.Item>
          ))}
        </PromptSuggestion.Items>
      </PromptSuggestion>
      <FailureLine text={hasFailed ? t('experience.welcome.thatDidnTGoThrough') : undefined} />
    </div>
  );
}
