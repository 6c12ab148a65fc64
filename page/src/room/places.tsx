// What can stand in each place of the room. An area of the screen adds its line
// here; its component finds all it needs through useCrew, useNavigation, useDialogs,
// useExperience, useSession and useApiClient, and the room never learns what it does.
import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { ComponentType } from 'react';
import { ConnectorPromptHost } from '../connectors/ConnectorPromptHost';
import { CreateBotDialog, DeleteGroupDialog, GroupDialog } from '../crew/crewDialogs';
import { lazyView } from '../kit/lazyView';
import { lazyDialog } from '../navigation/lazyDialog';
import type { RoomPlace } from '../navigation/roomPlace';
import { SearchDialog } from '../search/SearchDialog';
import { SettingsDialog } from '../settings/SettingsDialog';
import { SkillReviewDialog } from '../skills/SkillReviewDialog';
import { TemplatesDialog } from '../templates/TemplatesDialog';
import { HandoffSummary } from '../visuals/HandoffSummary';
import { CallButton } from '../voice/CallButton';
import { BotOpenTasks } from '../work/BotOpenTasks';
import type { WorkView } from '../work/model/workView';
import { ManageProjectsDialog, MessageWorkDialogs, NewProjectDialog } from '../work/workDialogs';
import {
  DeliverablePane,
  DeliverablesPane,
  GoalDetailsPane,
  GoalsPane,
  TaskDetailsPane,
  TasksPane,
} from '../work/workPanes';
import { DeleteMessagesDialog } from './DeleteMessagesDialog';

type BotPart = ComponentType<{ bot: BotWithSandbox }>;

/** Calls the selected bot, from the rail. */
export const CALL_BUTTON: ComponentType<{
  bot: BotWithSandbox | undefined;
  isIconOnly?: boolean;
}> = CallButton;

/** The main column of each view of the work; a view without one has no tab yet. */
export const WORK_PANES: Partial<Record<WorkView, ComponentType>> = {
  tasks: TasksPane,
  goals: GoalsPane,
  deliverables: DeliverablesPane,
};

interface RailPane {
  /** What stands open in it: the pane is drawn anew for each. Null leaves the rail to the next. */
  opened(place: Omit<RoomPlace, 'rail'>): string | null;
  Pane: ComponentType;
}

/** The details that take the rail while they are open. The first one that has something wins. */
export const RAIL_PANES: readonly RailPane[] = [
  { opened: ({ selectedTaskId }) => selectedTaskId, Pane: TaskDetailsPane },
  {
    opened: ({ selectedDeliverable }) => selectedDeliverable?.id ?? null,
    Pane: DeliverablePane,
  },
  {
    opened: ({ workView, selectedGoalId }) => (workView === 'goals' ? selectedGoalId : null),
    Pane: GoalDetailsPane,
  },
  {
    opened: ({ profileBotId, selectedId }) => (profileBotId === selectedId ? profileBotId : null),
    Pane: lazyView(async () => (await import('../crew/profile/BotProfilePane')).BotProfilePane),
  },
];

/** What the rail shows of the selected bot, from top to bottom. */
export const RAIL_SECTIONS: readonly BotPart[] = [
  lazyView(async () => (await import('../screen/ScreenCard')).ScreenCard),
  HandoffSummary,
  BotOpenTasks,
  lazyView(async () => (await import('../routines/RoutinesPanel')).RoutinesPanel),
];

const PluginsPanel = lazyView(async () => (await import('../plugins/PluginsPanel')).PluginsPanel);

/** Always mounted. Each shows itself when the room's state asks for it. */
export const DIALOGS = {
  group: GroupDialog,
  deleteGroup: DeleteGroupDialog,
  deleteMessages: DeleteMessagesDialog,
  createBot: CreateBotDialog,
  settings: SettingsDialog,
  messageWork: MessageWorkDialogs,
  newProject: NewProjectDialog,
  manageProjects: ManageProjectsDialog,
  search: SearchDialog,
  skillReview: SkillReviewDialog,
  plugins: lazyDialog(
    ({ pluginsOpen }) => pluginsOpen,
    async () => (await import('../plugins/PluginsDialog')).PluginsDialog,
  ),
  templates: () => <TemplatesDialog PluginsPanel={PluginsPanel} />,
  connectorPrompt: ConnectorPromptHost,
} satisfies Record<string, ComponentType>;

/** Whether the room has this dialog: a button that would open nothing is not shown. */
export const hasDialog = (name: string) => name in DIALOGS;
