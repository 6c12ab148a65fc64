import { Button } from '@heroui/react';
import type { Goal } from '@tovrane/shared/work';
import { Plus } from 'lucide-react';
import { memo } from 'react';
import { useT } from '../../text/translation';
import { ViewSearch } from '../frame/ViewSearch';
import { LayoutSwitch, type Layout } from './LayoutSwitch';
import { TaskFilter, type TaskFilters } from './TaskFilter';

interface TasksHeaderProps {
  search: string;
  onSearch(search: string): void;
  filters: TaskFilters;
  goals: readonly Goal[];
  onFilter(filters: TaskFilters): void;
  layout: Layout;
  /** Whether there is another layout to choose. */
  hasBoard: boolean;
  onLayout(layout: Layout): void;
  /** Left out where the view itself asks for a first task. */
  onAdd?: () => void;
}

/** What can be done with the whole view. Most changes of a task leave it as it is. */
export const TasksHeader = memo(function TasksHeader({
  search,
  onSearch,
  filters,
  goals,
  onFilter,
  layout,
  hasBoard,
  onLayout,
  onAdd,
}: TasksHeaderProps) {
  const t = useT();
  return (
    <>
      <ViewSearch
        label={t('work.tasksView.searchTasks')}
        placeholder={t('work.tasksView.searchTasksByNameOr')}
        value={search}
        onChange={onSearch}
      />
      <TaskFilter
        filters={filters}
        goals={goals}
        hasGrouping={layout === 'board'}
        onChange={onFilter}
      />
      <LayoutSwitch layout={layout} isDisabled={!hasBoard} onChange={onLayout} />
      {onAdd && (
        <Button size="sm" onPress={onAdd}>
          <Plus aria-hidden />
          {t('work.tasksView.addTask')}
        </Button>
      )}
    </>
  );
});
