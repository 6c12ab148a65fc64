import { dateFormat } from '../text/dateFormat';

/** The hour and minute; nothing for a time that can't be read. */
export const formatTimeLabel = dateFormat({ hour: 'numeric', minute: '2-digit' });
