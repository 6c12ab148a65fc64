// What can stand inside the open conversation. Like the room's other places it is
// filled here, one line for each area, but fetched only with a conversation.
import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { ComponentType } from 'react';
import { AttachmentList } from '../files/AttachmentList';
import type { PartRenderers } from '../messages/partRenderers';
import { ApprovalPrompts } from '../tools/approval/ApprovalPrompts';
import { isAlwaysShown, ToolActivity } from '../tools/ToolActivity';
import { UnclaimedResult } from '../tools/UnclaimedResult';
import { VisualCard } from '../visuals/VisualCard';
import { CallBar } from '../voice/CallBar';
import { PendingVoiceNotes } from '../voice/notes/PendingVoiceNotes';
import { VoiceNotePlayer } from '../voice/notes/VoiceNotePlayer';
import { SpeakingComposer } from './SpeakingComposer';

type BotPart = ComponentType<{ bot: BotWithSandbox }>;

/** Where the person writes, below a conversation. */
export const COMPOSER: ComponentType<{ bot: BotWithSandbox; placeholder?: string }> =
  SpeakingComposer;

/** Stands above the composer during a call. */
export const CALL_BAR: BotPart = CallBar;

/** What draws the parts of a conversation that are not text. */
export const PART_RENDERERS: PartRenderers = {
  Attachments: AttachmentList,
  ToolActivity,
  UnclaimedResult,
  Visual: VisualCard,
  isAlwaysShown,
  Approvals: ApprovalPrompts,
  VoiceNote: VoiceNotePlayer,
  PendingVoiceNotes,
};
