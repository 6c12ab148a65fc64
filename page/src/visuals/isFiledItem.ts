import type { VisualHandoffItem } from '@tovrane/shared/visuals';

/** Whether a file that was handed over can be opened. */
export const isFiledItem = ({ status, deliverableId, attachmentId }: VisualHandoffItem): boolean =>
  status !== 'unpublished' && Boolean(deliverableId || attachmentId);
