import type { ProjectWithCounts } from '@tovrane/shared/work';
import { useMemo } from 'react';
import { useRoomNavigation } from '../../navigation/NavigationContext';
import { useWorkProjects } from '../../navigation/WorkProjects';
import { validWorkScope } from '../model/workScope';

/** What all views of the work are narrowed to. */
export function useWorkScope() {
  const { workScope, setWorkScope } = useRoomNavigation();
  const { projects } = useWorkProjects();
  return { scope: validWorkScope(workScope, projects), setScope: setWorkScope, projects };
}

/** Finds a project by its id, also one that is archived. */
export function useProjectById(): ReadonlyMap<string, ProjectWithCounts> {
  const { projects } = useWorkProjects();
  return useMemo(() => new Map(projects.map((project) => [project.id, project])), [projects]);
}
