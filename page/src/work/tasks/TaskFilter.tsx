/*
 * Describes the filters of the task view as a list of fields for WorkFilter and turns what was
 * chosen back into a TaskFilters record. It holds no state: the current filters come in as values,
 * and a complete new record goes out through onChange.
 */
import type { Goal } from '@tovrane/shared/work';
import { useT } from '../../text/translation';
import { chosenOption, type FilterField } from '../frame/filterFields';
import { WorkFilter } from '../frame/WorkFilter';
import { TASK_STATUS_OPTIONS, taskStatusLabel } from '../model/taskStatus';
import { useBotOptions } from '../workOptions';
import type { Grouping } from './board';

/**
 * Null sets no limit on goal, bot or status, while groupBy must name a grouping.
 */
export type TaskFilters = {
  goal: string | null;
  bot: string | null;
  status: string | null;
  groupBy: Grouping;
};

interface TaskFilterProps {
  filters: TaskFilters;
  goals: readonly Goal[];
  /** A list isn't grouped. */
  hasGrouping: boolean;
  onChange(filters: TaskFilters): void;
}

export function TaskFilter({ filters, goals, hasGrouping, onChange }: TaskFilterProps) {
  const t = useT();
  const bots = useBotOptions();
  // The ids must stay members of Grouping, because onApply casts the chosen one without a check.
  const grouping: FilterField = {
    kind: 'select',
    key: 'groupBy',
    label: t('work.tasksView.groupBoardBy'),
    defaultValue: 'status',
    options: [
      { id: 'status', label: t('work.taskDetailsPane.status') },
      { id: 'bot', label: t('work.tasksView.bot') },
      { id: 'project', label: t('work.deliverablePane.project') },
    ],
  };
  // Each key has to equal a name in TaskFilters: the filters are passed as values unchanged, and
  // onApply takes its result apart by the same names. Should chosenOption give nothing for
  // groupBy, 'status' steps in.
  const fields: FilterField[] = [
    {
      kind: 'select',
      key: 'goal',
      label: t('work.deliverablePane.goal'),
      defaultValue: null,
      noneLabel: t('work.deliverablesView.anyGoal'),
      options: goals.map(({ id, title }) => ({ id, label: title })),
    },
    {
      kind: 'select',
      key: 'bot',
      label: t('work.newTaskDialog.assignee'),
      defaultValue: null,
      noneLabel: t('work.deliverablesView.anyBot'),
      options: bots,
    },
    {
      kind: 'select',
      key: 'status',
      label: t('work.taskDetailsPane.status'),
      defaultValue: null,
      noneLabel: t('work.goalsView.anyStatus'),
      options: TASK_STATUS_OPTIONS.map((id) => ({ id, label: taskStatusLabel(id, t) })),
    },
    ...(hasGrouping ? [grouping] : []),
  ];
  return (
    <WorkFilter
      fields={fields}
      values={filters}
      onApply={({ goal, bot, status, groupBy }) =>
        onChange({
          goal: chosenOption(goal),
          bot: chosenOption(bot),
          status: chosenOption(status),
          groupBy: (chosenOption(groupBy) ?? 'status') as Grouping,
        })
      }
    />
  );
}
