// The small schemas from which every record is built.
import { z } from './zod';

export const CuidSchema = z.string().min(1).max(64);

/** An instant, sent as ISO 8601 text or as milliseconds since the epoch. */
export const DateTimeSchema = z
  // Only these two: coercion alone would read null as 1970 and true as 1 ms.
  .union([z.string(), z.number()])
  .pipe(z.coerce.date());

/** An instant that stays the ISO 8601 text it was sent as. */
export const IsoDateTimeSchema = z.iso.datetime({ offset: true });

/** A day, as in 2026-03-01; whether the calendar has it is not checked. */
export const CalendarDateSchema = z
  .string()
  .regex(/^\d{4}-\d{2}-\d{2}$/, { error: 'must be YYYY-MM-DD' });

/** Frame times and deadlines, in whole milliseconds since the epoch. */
export const EpochMsSchema = z.int().nonnegative();

export type Json = string | number | boolean | null | Json[] | { [key: string]: Json };

export const JsonSchema: z.ZodType<Json> = z.json();

/** Carries a JSON Schema document: a skill's parameters, a plugin tool's input. */
export const JsonSchemaObjectSchema = z.record(z.string(), JsonSchema);

export const HexColorSchema = z
  .string()
  .regex(/^#[0-9a-fA-F]{6}$/, { error: 'must be a #RRGGBB hex colour' });

export const SnakeCaseSchema = z
  .string()
  .min(1)
  .max(64)
  .regex(/^[a-z][a-z0-9]*(?:_[a-z0-9]+)*$/, { error: 'must be snake_case' });

export const SlugSchema = z
  .string()
  .min(1)
  .max(64)
  .regex(/^[a-z][a-z0-9]*(?:[-_][a-z0-9]+)*$/, { error: 'must be a lowercase slug' });

export const CronSchema = z
  .string()
  .trim()
  .refine((text) => text.split(/\s+/).length === 5, {
    error: 'must be a 5-field cron expression',
  });

/** The form of a zone name; `isKnownTimezone` tells whether the platform has it. */
export const TimezoneSchema = z
  .string()
  .min(1)
  .max(64)
  .refine((text) => text === 'UTC' || text.includes('/'), { error: 'must be an IANA timezone' });

/** The name of a browser login on a bot's computer. */
export const IdentityNameSchema = z
  .string()
  .min(1)
  .max(64)
  .regex(/^[A-Za-z0-9_-]+$/, { error: 'must be letters, digits, underscore or hyphen' });
