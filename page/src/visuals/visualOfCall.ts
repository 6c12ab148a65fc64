import { resolveVisualPayload } from '@tovrane/shared/visuals';
import { oncePerObject } from '../messages/oncePerObject';
import type { ToolCallRow } from '../messages/transcriptRow';

/** What a call presents; null while that can't be told, or when something is wrong with it. */
export const visualOfCall = oncePerObject(({ input, output }: ToolCallRow) =>
  resolveVisualPayload(input, output),
);
