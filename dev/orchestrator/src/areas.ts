import type { Area, Services } from './areas/area';
import { attachments } from './areas/attachments';
import { bots } from './areas/bots';
import { deliverables } from './areas/deliverables';
import { goals } from './areas/goals';
import { groups } from './areas/groups';
import { health } from './areas/health';
import { onboarding } from './areas/onboarding';
import { projects } from './areas/projects';
import { routines } from './areas/routines';
import { search } from './areas/search';
import { settings } from './areas/settings';
import { tasks } from './areas/tasks';
import { taskSeries } from './areas/taskSeries';

/** All that the orchestrator answers, one line an area. */
export const AREAS: readonly ((services: Services) => Area)[] = [
  health,
  onboarding,
  settings,
  bots,
  groups,
  projects,
  tasks,
  taskSeries,
  goals,
  deliverables,
  routines,
  attachments,
  search,
];
