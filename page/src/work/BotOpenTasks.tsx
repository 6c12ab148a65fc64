import { Button } from '@heroui/react';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { TaskCard, TaskStatus } from '@tovrane/shared/work';
import { useCallback } from 'react';
import { Button as PlainButton } from 'react-aria-components/Button';
import type { ApiClient } from '../api/ApiClient';
import { useApiClient } from '../api/ApiClientContext';
import { useLoaded } from '../api/useLoaded';
import { listTasks } from '../api/work';
import { AwaitedAbove } from '../kit/AwaitedAbove';
import { useCrew, useCrewState } from '../live/CrewContext';
import { useRoomNavigation } from '../navigation/NavigationContext';
import { useT } from '../text/translation';
import { taskStatusLabel } from './model/taskStatus';
import { useShortWait } from './useShortWait';

const OPEN_STATUSES: TaskStatus[] = ['TODO', 'IN_PROGRESS', 'BLOCKED', 'IN_REVIEW'];
const SHOWN_AT_MOST = 5;

const STATUS_COLOURS: Partial<Record<TaskStatus, string>> = {
  BLOCKED: 'text-warning-soft-foreground',
  IN_REVIEW: 'text-accent',
};

/** As they were last known, by bot. */
const lists = new WeakMap<ApiClient, Map<string, readonly TaskCard[]>>();

function listsOf(client: ApiClient): Map<string, readonly TaskCard[]> {
  const known = lists.get(client) ?? new Map<string, readonly TaskCard[]>();
  lists.set(client, known);
  return known;
}

async function listOpenTasks(client: ApiClient, botId: string): Promise<readonly TaskCard[]> {
  const tasks = await listTasks(client, { assigneeBotId: botId, status: OPEN_STATUSES });
  listsOf(client).set(botId, tasks);
  return tasks;
}

/** What the selected bot still has to do; nothing when that is nothing. */
export const BotOpenTasks = ({ bot: { id } }: { bot: BotWithSandbox }) => (
  <OpenTasks key={id} botId={id} />
);

function OpenTasks({ botId }: { botId: string }) {
  const t = useT();
  const { openTask, seeAllBotTasks } = useRoomNavigation();
  const known = listsOf(useApiClient()).get(botId);
  const { value: tasks = known, failure } = useLoaded(
    useCallback((client: ApiClient) => listOpenTasks(client, botId), [botId]),
    useCrewState((crew) => crew.work.tasks),
    useCrew().askAgain,
  );
  const isAwaited = useShortWait(!tasks && !failure);
  if (isAwaited) return <AwaitedAbove />;
  if (failure || !tasks?.length) return null;

  return (
    <section
      aria-label={t('work.botTasksSection.tasks')}
      className="tovrane-bot-tasks flex flex-col px-3 py-2"
    >
      <header className="flex items-center justify-between ps-2">
        <h3 className="text-sm font-medium">{t('work.botTasksSection.tasks')}</h3>
        <Button
          size="sm"
          variant="ghost"
          className="text-muted"
          onPress={() => seeAllBotTasks(botId)}
        >
          {tasks.length > SHOWN_AT_MOST
            ? t('work.seeAllCount', { count: tasks.length })
            : t('work.botTasksSection.seeAll')}
        </Button>
      </header>
      {tasks.slice(0, SHOWN_AT_MOST).map(({ id, title, status }) => (
        <PlainButton
          key={id}
          onPress={() => openTask(id)}
          className="flex min-h-8 cursor-(--cursor-interactive) items-center gap-3 rounded-lg px-2 text-start text-sm outline-focus transition-colors data-focus-visible:outline-2 data-hovered:bg-default"
        >
          <span dir="auto" className="min-w-0 flex-1 truncate">
            {title}
          </span>
          <span className={`shrink-0 text-xs ${STATUS_COLOURS[status] ?? 'text-muted'}`}>
            {taskStatusLabel(status, t)}
          </span>
        </PlainButton>
      ))}
    </section>
  );
}
