import { createContext, useContext } from 'react';
import type { FiledTask, PartRenderContext } from '../../messages/partRenderers';
import type { TranscriptRowModel } from '../../messages/transcriptRow';
import type { Peer } from './peers';

/** What can become of a message. */
export type MessageAction = 'task' | 'deliverable' | 'delete';

/** What every message of a conversation knows and can do. A new one draws them all again. */
export interface MessageSurroundings {
  peers: readonly Peer[];
  renderContext: Omit<PartRenderContext, 'streaming'>;
  /** Goes to the teammate's own conversation, to where the message belongs. */
  openPeer(botId: string, row: TranscriptRowModel): void;
  openTask(taskId: string): void;
  filedTask(attachmentId: string): FiledTask | undefined;
  act(action: MessageAction, message: { id: string; content: string }): void;
  removeTopic(messageId: string): void;
}

export const MessageContext = createContext<MessageSurroundings | null>(null);

export function useSurroundings(): MessageSurroundings {
  const surroundings = useContext(MessageContext);
  if (!surroundings) throw new Error('Messages are drawn only inside a conversation.');
  return surroundings;
}
