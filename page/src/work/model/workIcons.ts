import { CircleCheckBig, Package, Target, type LucideIcon } from 'lucide-react';
import type { WorkView } from './workView';

/** What marks a task, a goal and a deliverable wherever one is named. */
export const WORK_VIEW_ICONS: Record<WorkView, LucideIcon> = {
  tasks: CircleCheckBig,
  goals: Target,
  deliverables: Package,
};
