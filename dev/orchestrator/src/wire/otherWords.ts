// The same record as another orchestrator may write it: pages must read the same from it.
import { isDeepStrictEqual } from 'node:util';
import { z } from '@tovrane/shared/zod';
import { mapRecord } from './mapRecord';

/** Leaves out what goes without saying, turns the order round, adds a field, writes times otherwise. */
export function otherWords(schema: z.ZodType, json: unknown): unknown {
  if (schema instanceof z.ZodDefault && isDeepStrictEqual(schema.parse(undefined), json)) {
    return undefined;
  }
  if (schema instanceof z.ZodOptional && json === null) return undefined;
  if (typeof json === 'string') return otherTime(schema, json);
  const same = mapRecord(schema, json, otherWords);
  if (!(schema instanceof z.ZodObject)) return same;
  const turned = Object.fromEntries(Object.entries(same as object).toReversed());
  const more = { unheardOf: { of: ['late'] }, ...turned };
  return schema.safeParse(more).success ? more : turned;
}

/** In milliseconds where the contract takes them, or else in another zone. */
function otherTime(schema: z.ZodType, text: string): unknown {
  const isTime = /^\d{4}-\d\d-\d\dT.*Z$/.test(text) && !schema.safeParse('some day').success;
  if (!isTime) return text;
  const time = Date.parse(text);
  if (schema.safeParse(time).data instanceof Date) return time;
  const elsewhere = `${new Date(time + 7_200_000).toISOString().slice(0, -1)}+02:00`;
  return schema.safeParse(elsewhere).success ? elsewhere : text;
}
