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

/** The main column of each view of the work. */
export const WORK_PANES: Record<WorkView, ComponentType> = {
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
export const RAIL_SECTIONS: readonly ComponentType<{ bot: BotWithSandbox }>[] = [
  lazyView(async () => (await import('../screen/ScreenCard')).ScreenCard),
  HandoffSummary,
  BotOpenTasks,
  lazyView(async () => (await import('../routines/RoutinesPanel')).RoutinesPanel),
];

const PluginsPanel = lazyView(async () => (await import('../plugins/PluginsPanel')).PluginsPanel);

/** Always mounted. Each shows itself when the room's state asks for it. */
export const DIALOGS: readonly ComponentType[] = [
  GroupDialog,
  DeleteGroupDialog,
  DeleteMessagesDialog,
  CreateBotDialog,
  SettingsDialog,
  MessageWorkDialogs,
  NewProjectDialog,
  ManageProjectsDialog,
  SearchDialog,
  SkillReviewDialog,
  lazyDialog(
    ({ pluginsOpen }) => pluginsOpen,
    async () => (await import('../plugins/PluginsDialog')).PluginsDialog,
  ),
  () => <TemplatesDialog PluginsPanel={PluginsPanel} />,
  ConnectorPromptHost,
];
