import type { Area, Services } from './areas/area';
import { bots } from './areas/bots';
import { groups } from './areas/groups';
import { health } from './areas/health';
import { onboarding } from './areas/onboarding';
import { settings } from './areas/settings';

/** All that the orchestrator answers, one line an area. */
export const AREAS: readonly ((services: Services) => Area)[] = [
  health,
  onboarding,
  settings,
  bots,
  groups,
];
