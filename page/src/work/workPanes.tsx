import { lazy, Suspense, type ComponentType } from 'react';

/** Fetched when first opened: a day may pass without a look at the work. */
function opened(load: () => Promise<ComponentType>): ComponentType {
  const View = lazy(async () => ({ default: await load() }));
  return () => (
    <Suspense>
      <View />
    </Suspense>
  );
}

export const TasksPane = opened(async () => (await import('./tasks/TasksView')).TasksView);

export const GoalsPane = opened(async () => (await import('./goals/GoalsView')).GoalsView);

export const DeliverablesPane = opened(
  async () => (await import('./deliverables/DeliverablesView')).DeliverablesView,
);
