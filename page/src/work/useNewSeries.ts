import type { TaskSeries } from '@tovrane/shared/work';
import { useKept } from '../store/useKept';

/** Repeating tasks that were made here and whose first copy lies ahead: no list has them yet. */
export const useNewSeries = () => useKept<readonly TaskSeries[]>('new series');
