import type { Area, Services } from './areas/area';
import { attachments } from './areas/attachments';
import { bots } from './areas/bots';
import { calls } from './areas/calls';
import { chat } from './areas/chat';
import { computers } from './areas/computers';
import { conversations } from './areas/conversations';
import { deliverables } from './areas/deliverables';
import { goals } from './areas/goals';
import { groups } from './areas/groups';
import { health } from './areas/health';
import { memory } from './areas/memory';
import { onboarding } from './areas/onboarding';
import { plugins } from './areas/plugins';
import { projects } from './areas/projects';
import { providers } from './areas/providers';
import { routines } from './areas/routines';
import { search } from './areas/search';
import { settings } from './areas/settings';
import { skills } from './areas/skills';
import { tasks } from './areas/tasks';
import { taskSeries } from './areas/taskSeries';
import { telegram } from './areas/telegram';
import { templates } from './areas/templates';
import { tools } from './areas/tools';
import { voice } from './areas/voice';

/** All that the orchestrator answers, one line an area. */
export const AREAS: readonly ((services: Services) => Area)[] = [
  health,
  onboarding,
  settings,
  bots,
  groups,
  conversations,
  chat,
  templates,
  projects,
  tasks,
  taskSeries,
  goals,
  deliverables,
  routines,
  search,
  attachments,
  voice,
  calls,
  computers,
  tools,
  skills,
  memory,
  providers,
  plugins,
  telegram,
];
