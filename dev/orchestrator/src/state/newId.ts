import { randomUUID } from 'node:crypto';

/** Ids are opaque to every client; the prefix is for whoever reads a log. */
export const newId = (kind: string) => `${kind}-${randomUUID().slice(0, 13)}`;
