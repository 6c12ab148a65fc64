import type { ProjectWithCounts } from '@tovrane/shared/work';
import { useMemo } from 'react';
import { BotAvatar } from '../avatar/BotAvatar';
import type { SelectableOption } from '../kit/OptionSelect';
import { useCrewState } from '../live/CrewContext';
import { ProjectDot } from './frame/ProjectDot';

/** Everybody who can be given work, besides the person. */
export function useBotOptions(): SelectableOption[] {
  const bots = useCrewState((crew) => crew.bots);
  return useMemo(
    () => bots.map((bot) => ({ id: bot.id, label: bot.name, adornment: <BotAvatar bot={bot} /> })),
    [bots],
  );
}

export const projectOption = (project: ProjectWithCounts): SelectableOption => ({
  id: project.id,
  label: project.name,
  adornment: <ProjectDot project={project} />,
});

/** The projects that work can be filed under, and the one that it is in, archived or not. */
export const projectOptions = (
  projects: readonly ProjectWithCounts[],
  currentId: string | null = null,
): SelectableOption[] =>
  projects.filter(({ id, status }) => status === 'ACTIVE' || id === currentId).map(projectOption);
