import type { TaskCard } from '@tovrane/shared/work';
import { Button } from 'react-aria-components/Button';
import { BotAvatar } from '../../avatar/BotAvatar';
import { useCrewState } from '../../live/CrewContext';
import { useRoomNavigation } from '../../navigation/NavigationContext';
import { useT } from '../../text/translation';
import { BOARD_STATUSES, taskStatusLabel } from '../model/taskStatus';
import { columnCards } from '../tasks/board';
import { TaskStatusMark } from '../TaskStatusMark';
import { DetailSection } from './DetailSection';

/** The tasks of a goal, by how far they are. */
export function GoalTasks({ tasks }: { tasks: readonly TaskCard[] }) {
  const t = useT();
  if (tasks.length === 0) return null;
  const groups = [...BOARD_STATUSES, 'CANCELLED' as const]
    .map((status) => ({ status, cards: columnCards(tasks, status) }))
    .filter(({ cards }) => cards.length > 0);
  return (
    <DetailSection title={t('work.botTasksSection.tasks')}>
      {groups.map(({ status, cards }) => (
        <div key={status} className="flex flex-col">
          <h4 className="flex items-center gap-1.5 px-2 py-1 text-xs text-muted">
            <TaskStatusMark status={status} />
            {taskStatusLabel(status, t)} · {cards.length}
          </h4>
          {cards.map((card) => (
            <GoalTask key={card.id} card={card} />
          ))}
        </div>
      ))}
    </DetailSection>
  );
}

function GoalTask({ card: { id, title, status, assigneeBotId } }: { card: TaskCard }) {
  const { openTask } = useRoomNavigation();
  const assignee = useCrewState((crew) => crew.bots.find((bot) => bot.id === assigneeBotId));
  const isClosed = status === 'DONE' || status === 'CANCELLED';
  return (
    <Button
      onPress={() => openTask(id)}
      className={`flex min-h-8 cursor-(--cursor-interactive) items-center gap-2 rounded-lg px-2 py-1 text-start text-sm outline-focus transition-colors data-focus-visible:outline-2 data-hovered:bg-default ${isClosed ? 'text-muted' : ''}`}
    >
      <span dir="auto" className="min-w-0 flex-1 truncate">
        {title}
      </span>
      {assignee && <BotAvatar bot={assignee} />}
    </Button>
  );
}
