import type { GoalStatus, SearchResponse, TaskStatus } from '@tovrane/shared/work';
import { Folder, MessageSquare, type LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { BotAvatar } from '../avatar/BotAvatar';
import { CommandPalette } from '../kit/CommandPalette';
import { useCrewState } from '../live/CrewContext';
import { useWorkProjects } from '../navigation/WorkProjects';
import { dayText } from '../text/dateFormat';
import type { MessageKey } from '../text/messages';
import { useT } from '../text/translation';
import type { SearchChoice } from '../work/model/searchChoice';
import { TASK_MARKS } from '../work/model/taskMarks';
import { taskStatusLabel } from '../work/model/taskStatus';
import { WORK_VIEW_ICONS } from '../work/model/workIcons';
import { splitHighlights } from './splitHighlights';

const GOAL_STATUS_KEYS: Record<GoalStatus, MessageKey | null> = {
  ACTIVE: null,
  ACHIEVED: 'work.goalDetailsPane.achieved',
  ABANDONED: 'work.goalDetailsPane.abandoned',
};

interface SearchResultsProps {
  label: string;
  results: SearchResponse;
  onChoose(choice: SearchChoice): void;
}

/** What was found, kind by kind, each a step away. */
export function SearchResults({ label, results, onChoose }: SearchResultsProps) {
  const t = useT();
  const bots = useCrewState((crew) => crew.bots);
  const { projects } = useWorkProjects();
  const botOf = (botId: string | null) => bots.find(({ id }) => id === botId);

  /** One line of the list. `id` names the hit among all kinds. */
  const row = (choice: SearchChoice, hit: Omit<SearchResultRowProps, 'id' | 'onChoose'>) => (
    <SearchResultRow
      key={choice.id}
      {...hit}
      id={`${choice.kind}:${choice.id}`}
      onChoose={() => onChoose(choice)}
    />
  );

  return (
    <CommandPalette.List aria-label={label}>
      {group(
        t('work.goalDetailsPane.deliverables'),
        results.deliverables.map(({ id, title, botId, taskId, goalId, ...hit }) =>
          row(
            { kind: 'deliverable', id, botId, taskId, goalId },
            {
              mark: <HitIcon Icon={WORK_VIEW_ICONS.deliverables} />,
              title,
              details: [
                botOf(botId)?.name,
                dayText(hit.createdAt),
                projects.find((project) => project.id === hit.projectId)?.name,
              ],
              excerpt: hit.excerpt,
            },
          ),
        ),
      )}
      {group(
        t('work.botTasksSection.tasks'),
        results.tasks.map(({ id, title, assigneeBotId, status, excerpt }) =>
          row(
            { kind: 'task', id },
            {
              mark: <TaskIcon status={status} />,
              title,
              details: [botOf(assigneeBotId)?.name, taskStatusLabel(status, t)],
              excerpt,
            },
          ),
        ),
      )}
      {group(
        t('work.searchPalette.conversations'),
        results.messages.map(({ id, botId, author, createdAt, excerpt }) => {
          const bot = botOf(botId);
          return row(
            { kind: 'message', id, botId },
            {
              mark: bot ? <BotAvatar bot={bot} /> : <HitIcon Icon={MessageSquare} />,
              title: bot?.name ?? t('work.searchPalette.aBot'),
              details: [dayText(createdAt), author === 'USER' && t('work.tasksView.you')],
              excerpt,
            },
          );
        }),
      )}
      {group(
        t('work.searchPalette.goals'),
        results.goals.map(({ id, title, status, excerpt }) => {
          const statusKey = GOAL_STATUS_KEYS[status];
          return row(
            { kind: 'goal', id },
            {
              mark: <HitIcon Icon={WORK_VIEW_ICONS.goals} />,
              title,
              details: [statusKey && t(statusKey)],
              excerpt,
            },
          );
        }),
      )}
      {group(
        t('work.projectDialogs.projects'),
        results.projects.map(({ id, name, color, status }) =>
          row(
            { kind: 'project', id },
            {
              mark: <HitIcon Icon={Folder} color={color} />,
              title: name,
              details: [status === 'ARCHIVED' && t('work.searchPalette.archived')],
              excerpt: null,
            },
          ),
        ),
      )}
    </CommandPalette.List>
  );
}

const group = (title: string, hits: ReactNode[]) =>
  hits.length > 0 && (
    <CommandPalette.Group key={title} aria-label={title} heading={title}>
      {hits}
    </CommandPalette.Group>
  );

function TaskIcon({ status }: { status: TaskStatus }) {
  const [Icon, className] = TASK_MARKS[status];
  return <HitIcon Icon={Icon} className={className} />;
}

interface HitIconProps {
  Icon: LucideIcon;
  className?: string;
  color?: string;
}

const HitIcon = ({ Icon, className = 'text-muted', color }: HitIconProps) => (
  <span className={`grid size-6 shrink-0 place-items-center ${className}`} style={{ color }}>
    <Icon aria-hidden className="size-4" />
  </span>
);

interface SearchResultRowProps {
  id: string;
  mark: ReactNode;
  title: string;
  /** Those that are there stand behind the title. */
  details: (string | false | null | undefined)[];
  excerpt: string | null;
  onChoose(): void;
}

const SearchResultRow = ({ id, mark, title, details, excerpt, onChoose }: SearchResultRowProps) => (
  <CommandPalette.Item id={id} textValue={title} onAction={onChoose} className="items-start">
    {mark}
    <span className="flex min-w-0 flex-1 flex-col gap-0.5 py-0.5">
      <span className="flex min-w-0 items-baseline gap-2">
        <span dir="auto" className="truncate">
          {title}
        </span>
        <span className="max-w-3/5 shrink-0 truncate text-xs text-muted">
          {details.filter(Boolean).join(' · ')}
        </span>
      </span>
      {excerpt !== null && (
        <span dir="auto" className="line-clamp-2 text-xs wrap-anywhere text-muted">
          {splitHighlights(excerpt).map(({ text, isMatch }, index) =>
            isMatch ? (
              <mark key={index} className="rounded-xs bg-accent-soft text-accent-soft-foreground">
                {text}
              </mark>
            ) : (
              text
            ),
          )}
        </span>
      )}
    </span>
  </CommandPalette.Item>
);
