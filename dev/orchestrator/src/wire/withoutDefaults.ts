import { z } from '@tovrane/shared/zod';
import { mapRecord } from './mapRecord';

/** The same record without the fields for which its schema has a default. */
export const withoutDefaults = (schema: z.ZodType, json: unknown): unknown =>
  schema instanceof z.ZodDefault ? undefined : mapRecord(schema, json, withoutDefaults);
