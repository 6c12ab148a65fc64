import { part } from './part';

/** Columns of cards, side by side. How wide they are is their owner's to say. */
export const Kanban = Object.assign(part('div', 'kanban', 'flex items-start gap-3'), {
  Column: part('div', 'kanban-column', 'flex min-w-0 flex-col gap-2'),
  ColumnHeader: part(
    'div',
    'kanban-column-header',
    'flex min-h-6 items-center justify-between gap-2 px-1',
  ),
  ColumnTitle: part('span', 'kanban-column-title', 'truncate text-sm font-medium'),
  ColumnCount: part('span', 'kanban-column-count', 'shrink-0 text-xs text-muted tabular-nums'),
  ColumnBody: part('div', 'kanban-column-body', 'flex min-h-10 flex-col gap-2'),
});
