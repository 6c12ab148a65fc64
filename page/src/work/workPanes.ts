import { lazyView } from '../kit/lazyView';

export const TasksPane = lazyView(async () => (await import('./tasks/TasksView')).TasksView);

export const GoalsPane = lazyView(async () => (await import('./goals/GoalsView')).GoalsView);

export const DeliverablesPane = lazyView(
  async () => (await import('./deliverables/DeliverablesView')).DeliverablesView,
);

export const TaskDetailsPane = lazyView(
  async () => (await import('./details/TaskDetailsPane')).TaskDetailsPane,
);

export const GoalDetailsPane = lazyView(
  async () => (await import('./details/GoalDetailsPane')).GoalDetailsPane,
);

export const DeliverablePane = lazyView(
  async () => (await import('./details/DeliverablePane')).DeliverablePane,
);
