/*
 * Lists a goal's routines, each with its name, its schedule in words and the label of its last
 * run. The routines come from the goal, while the bots come from the live crew and are matched by
 * botId.
 */
import type { GoalRoutine } from '@tovrane/shared/work';
import { BotAvatar } from '../../avatar/BotAvatar';
import { useCrewState } from '../../live/CrewContext';
import { lastRunChip } from '../../routines/model/lastRunChip';
import { routineScheduleLabel } from '../../schedule/describeCron';
import { useT } from '../../text/translation';
import { DetailSection } from './DetailSection';

/** What the bots do for a goal again and again. */
export function GoalRoutines({ routines }: { routines: readonly GoalRoutine[] }) {
  const t = useT();
  const bots = useCrewState((crew) => crew.bots);
  // This return has to stay below the hooks, which must run in the same order whether or not there
  // are routines.
  if (routines.length === 0) return null;
  return (
    <DetailSection title={t('work.goalDetailsPane.routines')}>
      <ul className="flex flex-col gap-2 px-2">
        {routines.map((routine) => {
          // A routine whose bot isn't in the crew keeps its row and only goes without the avatar.
          const bot = bots.find(({ id }) => id === routine.botId);
          return (
            <li key={routine.id} className="flex items-center gap-2">
              {bot && <BotAvatar bot={bot} />}
              <div className="min-w-0 flex-1">
                <p dir="auto" className="truncate text-sm">
                  {routine.name}
                </p>
                <p className="text-xs text-muted">
                  {routineScheduleLabel(routine.cron, t)} · {lastRunChip(routine, t).label}
                </p>
              </div>
            </li>
          );
        })}
      </ul>
    </DetailSection>
  );
}
