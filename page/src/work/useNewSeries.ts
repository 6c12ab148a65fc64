import type { TaskSeries } from '@tovrane/shared/work';
import { useRemembered } from '../store/useRemembered';

/** Repeating tasks that were made here and whose first copy lies ahead: no list has them yet. */
export const useNewSeries = () => useRemembered<readonly TaskSeries[]>('new series');
