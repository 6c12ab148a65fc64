import { useMemo } from 'react';
import { useCrewState } from '../../live/CrewContext';
import type { BotNames } from '../model/requestFields';

export function useBotNames(): BotNames {
  const bots = useCrewState((crew) => crew.bots);
  return useMemo(() => new Map(bots.map(({ id, name }) => [id, name])), [bots]);
}
