import type { ProjectWithCounts } from '@tovrane/shared/work';

/** A project's colour. It says the name where nothing beside it does. */
export const ProjectDot = ({
  project,
  isNamed = false,
}: {
  project: Pick<ProjectWithCounts, 'name' | 'color'>;
  isNamed?: boolean;
}) => (
  <span
    {...(isNamed ? { role: 'img', 'aria-label': project.name, title: project.name } : {})}
    className="size-2 shrink-0 rounded-full"
    style={{ background: project.color }}
  />
);
