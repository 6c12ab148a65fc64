// Which of the room's dialogs are open, and what each was asked for.
import type { BotGroup } from '@tovrane/shared/models';
import type { BotProfileDraft } from '../crew/model/botProfileDraft';

export interface RoomDialogs {
  settingsOpen: boolean;
  /** Grows whenever the settings close: models and voice may have changed there. */
  catalogVersion: number;
  pluginsOpen: boolean;
  createOpen: boolean;
  createDraft: BotProfileDraft | null;
  projectDialog: 'new' | 'manage' | null;
  messageWork: MessageWorkRequest | null;
  deleteRequest: DeleteMessagesRequest | null;
  /** An empty text is an open search that nothing was typed into. */
  searchQuery: string | null;
  groupDialog: GroupDialogRequest | null;
  deletingGroup: BotGroup | null;
  reviewSkillId: string | null;
}

export interface MessageWorkRequest {
  action: 'task' | 'deliverable';
  message: { id: string; content: string };
}

export type DeleteMessagesRequest =
  | { kind: 'clear'; botId: string }
  | { kind: 'message'; botId: string; messageId: string };

export interface GroupDialogRequest {
  /** Null makes a new group. */
  group: BotGroup | null;
  /** The bot that moves into the new group. */
  forBotId?: string;
}

export const ALL_CLOSED: RoomDialogs = {
  settingsOpen: false,
  catalogVersion: 0,
  pluginsOpen: false,
  createOpen: false,
  createDraft: null,
  projectDialog: null,
  messageWork: null,
  deleteRequest: null,
  searchQuery: null,
  groupDialog: null,
  deletingGroup: null,
  reviewSkillId: null,
};

/** The dialogs that are open while their field holds something. */
type Requests = Omit<
  RoomDialogs,
  'settingsOpen' | 'catalogVersion' | 'pluginsOpen' | 'createOpen' | 'createDraft'
>;

const set =
  <Name extends keyof Requests>(name: Name) =>
  (dialogs: RoomDialogs, value: Requests[Name]): RoomDialogs => ({ ...dialogs, [name]: value });

export const dialogSteps = {
  openSettings: (dialogs: RoomDialogs): RoomDialogs => ({ ...dialogs, settingsOpen: true }),
  onSettingsOpenChange: (dialogs: RoomDialogs, settingsOpen: boolean): RoomDialogs => ({
    ...dialogs,
    settingsOpen,
    catalogVersion: dialogs.catalogVersion + (settingsOpen ? 0 : 1),
  }),
  setPluginsOpen: (dialogs: RoomDialogs, pluginsOpen: boolean): RoomDialogs => ({
    ...dialogs,
    pluginsOpen,
  }),
  openCreateBot: (dialogs: RoomDialogs, draft?: BotProfileDraft): RoomDialogs => ({
    ...dialogs,
    createOpen: true,
    createDraft: draft ?? dialogs.createDraft,
  }),
  onCreateOpenChange: (dialogs: RoomDialogs, createOpen: boolean): RoomDialogs => ({
    ...dialogs,
    createOpen,
    createDraft: createOpen ? dialogs.createDraft : null,
  }),
  focusSearch: (dialogs: RoomDialogs): RoomDialogs => ({ ...dialogs, searchQuery: '' }),
  setSearchQuery: set('searchQuery'),
  setProjectDialog: set('projectDialog'),
  setMessageWork: set('messageWork'),
  setDeleteRequest: set('deleteRequest'),
  setGroupDialog: set('groupDialog'),
  setDeletingGroup: set('deletingGroup'),
  setReviewSkillId: set('reviewSkillId'),
};
