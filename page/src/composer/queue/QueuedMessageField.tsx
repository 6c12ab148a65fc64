import { useEffect, useEffectEvent, useRef, useState, type KeyboardEvent } from 'react';
import { useConversation } from '../../chat/ConversationContext';
import { isComposingKey } from '../../kit/isComposingKey';
import { PlainTextArea } from '../../kit/TextArea';
import { useT } from '../../text/translation';
import { isSendKey } from '../submitDraft';

interface QueuedMessageFieldProps {
  text: string;
  onSave(text: string): void;
  /** Enter sends it, also when it had failed. Who only looks elsewhere has not asked for that. */
  onEnter(): void;
  onClose(): void;
  /** Moves the focus elsewhere, for who has ended by a key. */
  leave(): void;
}

/** However it goes away, also with its conversation, it saves; only Escape doesn't. */
export function QueuedMessageField({
  text,
  onSave,
  onEnter,
  onClose,
  leave,
}: QueuedMessageFieldProps) {
  const t = useT();
  const [edited, setEdited] = useState(text);
  const isGivenUp = useRef(false);
  const { holdQueue } = useConversation();
  const save = useEffectEvent(() => {
    if (!isGivenUp.current) onSave(edited);
  });
  useEffect(() => {
    // The bot may be free before the person is done, and would get the old text.
    const release = holdQueue();
    return () => {
      save();
      release();
    };
  }, [holdQueue]);

  function finish(event: KeyboardEvent<HTMLTextAreaElement>) {
    // An input method's own Escape takes back its word, not the whole edit.
    isGivenUp.current = event.key === 'Escape' && !isComposingKey(event);
    if (isSendKey(event)) onEnter();
    else if (!isGivenUp.current) return;
    event.preventDefault();
    event.stopPropagation();
    leave();
  }

  return (
    <PlainTextArea
      autoFocus
      rows={1}
      aria-label={t('composer.queue.editLabel')}
      value={edited}
      onChange={({ target }) => setEdited(target.value)}
      onFocus={({ target }) => target.setSelectionRange(target.value.length, target.value.length)}
      onKeyDown={finish}
      onBlur={onClose}
      className="field-sizing-content max-h-24 min-w-0 flex-1 resize-none rounded-md bg-field px-1.5 py-0.5 text-sm outline outline-accent"
    />
  );
}
