// Readers of a query string's values, which all travel as text.
import { z } from './zod';

export const QueryBooleanSchema = z.enum(['true', 'false']).transform((text) => text === 'true');

export function queryInteger(least: number, most: number) {
  // Only these two: coercion alone would read true as 1.
  return z
    .union([z.string(), z.number()])
    .pipe(z.coerce.number<string | number>().int().min(least).max(most));
}

/** One text with commas between the values: "TODO,DONE". */
export function queryList<Value extends z.ZodType<unknown, string>>(value: Value) {
  return z
    .string()
    .transform((text) => text.split(',').filter((piece) => piece !== ''))
    .pipe(z.array(value).min(1));
}
