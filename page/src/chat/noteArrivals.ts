import type { ChatThreadState } from './conversationState';
import type { ComposerDrafts } from './composerDrafts';
import type { MessageSender } from './createMessageSender';
import type { ArrivedMessage } from './session/chatSession';

/** A message that had failed is there after all: nobody needs to send it again. */
export function noteArrival(
  botId: string,
  message: ArrivedMessage,
  sender: Pick<MessageSender, 'noteArrived'>,
  drafts: Pick<ComposerDrafts, 'sentAgain'>,
): void {
  const wasQueued = sender.noteArrived(botId, message);
  if (!wasQueued) drafts.sentAgain(botId);
}

/** The same when only the history tells: the answer was lost, and the conversation opened anew. */
export function noteArrivals(
  botId: string,
  { messages, isPosting }: Pick<ChatThreadState, 'messages' | 'isPosting'>,
  sender: Pick<MessageSender, 'noteArrived' | 'queuedFor'>,
  drafts: Pick<ComposerDrafts, 'sentAgain' | 'draftOf'>,
): void {
  const failed = sender.queuedFor(botId).flatMap((each) => (each.hasFailed ? each.messageId : []));
  const { returned } = drafts.draftOf(botId);
  const ids = returned ? [...failed, returned.messageId] : failed;
  // What is on its way is listed already.
  if (isPosting || ids.length === 0) return;
  for (const { id, attachments = [] } of messages.filter((message) => ids.includes(message.id))) {
    const attachmentIds = attachments.map((file) => file.id);
    noteArrival(botId, { messageId: id, attachmentIds }, sender, drafts);
  }
}
