// The parts of a conversation that other areas draw. The room puts their components
// together; the conversation only knows where each of them stands.
import type { ToolInfo } from '@tovrane/shared/rest';
import { createContext, useContext, type ComponentType } from 'react';
import type {
  RowAttachment,
  ToolActivity,
  ToolCallRow,
  ToolCallStatus,
  TranscriptPart,
  UnclaimedResultPart,
} from './transcriptRow';

/** What a part is told of the message that it stands in. */
export interface PartRenderContext {
  /** By name. */
  tools: ReadonlyMap<string, ToolInfo>;
  /** The calls that were put to the person, until the bot goes on with all of them. */
  pendingToolCalls: ReadonlySet<string>;
  /** More of the message is still to come. */
  streaming: boolean;
  /** Whether the person wants to see how the bots work. */
  showWork: boolean;
  /** Absent in a teammate's message, whose computer is not the one shown here. */
  onViewComputer?: () => void;
}

/** How a call is shown: an answer that says so turns a finished call into one that failed. */
export type ShownToolStatus = ToolCallStatus | 'incomplete' | 'answered';

export interface PartRenderers {
  ToolActivityPart: ComponentType<{ part: ToolActivity; context: PartRenderContext }>;
  UnclaimedResult: ComponentType<{ part: UnclaimedResultPart; context: PartRenderContext }>;
  /** What a bot presents: figures, charts, tables, a hand-off. */
  Visual: ComponentType<{ row: ToolCallRow; status: ShownToolStatus }>;
  /** Whether a part stays while the bots' work is hidden, like a table that a bot presents. */
  isPartAlwaysShown(part: TranscriptPart): boolean;
  /** All that wait for the person, below the messages. */
  Approvals: ComponentType<{ botName: string }>;
  /** The files of a message, without its voice notes. */
  Attachments: ComponentType<{
    attachments: readonly RowAttachment[];
    /** The task that a file was filed under. */
    filedTask?: (attachmentId: string) => FiledTask | undefined;
    onOpenTask?: (taskId: string) => void;
  }>;
  VoiceNote: ComponentType<{
    attachment: RowAttachment;
    /** The side of the one who speaks. */
    align: 'start' | 'end';
    /** Plays once by itself. */
    autoplay: boolean;
  }>;
  /** Voice notes recorded here that the conversation doesn't hold yet. */
  PendingVoiceNotes: ComponentType<{ botId: string }>;
}

export interface FiledTask {
  taskId: string;
  title: string;
}

export const PartRenderersContext = createContext<PartRenderers | null>(null);

export function usePartRenderers(): PartRenderers {
  const renderers = useContext(PartRenderersContext);
  if (!renderers) throw new Error('Messages are drawn only inside the room.');
  return renderers;
}
