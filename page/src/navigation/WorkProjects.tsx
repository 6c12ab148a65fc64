import type { ListTasksQuery, ProjectWithCounts } from '@tovrane/shared/work';
import { createContext, useContext, useMemo, type ReactNode } from 'react';
import { useLoaded } from '../api/useLoaded';
import { listProjects } from '../api/work';
import { useCrew, useCrewState } from '../live/CrewContext';
import { useTaskList } from '../live/useTaskList';

interface WorkProjects {
  /** The archived ones too, in the orchestrator's order. */
  projects: readonly ProjectWithCounts[];
  /** How many tasks wait for the person: to be reviewed or unblocked. */
  attentionCount: number;
  reloadProjects(): Promise<void>;
}

const WorkProjectsContext = createContext<WorkProjects | null>(null);

/** What every view, pane and dialog of the work needs to know. */
export function useWorkProjects(): WorkProjects {
  const work = useContext(WorkProjectsContext);
  if (!work) throw new Error('The projects are known only inside the room.');
  return work;
}

const NO_PROJECTS: readonly ProjectWithCounts[] = [];

const askForWaiting = (): ListTasksQuery => ({ status: ['IN_REVIEW', 'BLOCKED'] });

export function WorkProjectsProvider({ children }: { children: ReactNode }) {
  const { askAgain } = useCrew();
  const { value: projects = NO_PROJECTS, reload: reloadProjects } = useLoaded(
    listProjects,
    useCrewState((crew) => crew.work.filing),
    askAgain,
  );
  const waiting = useTaskList(askForWaiting, askAgain);
  const attentionCount = waiting.failure ? 0 : (waiting.value?.length ?? 0);
  const work = useMemo(
    () => ({ projects, attentionCount, reloadProjects }),
    [projects, attentionCount, reloadProjects],
  );
  return <WorkProjectsContext value={work}>{children}</WorkProjectsContext>;
}
