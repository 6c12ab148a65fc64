// A form sends, and loses, only the fields that were changed in it: the rest may have been changed
// somewhere else since it was opened.
import { dequal } from 'dequal';

/** What differs from how it was. */
export function changedFields<Fields extends object>(now: Fields, before: Fields): Partial<Fields> {
  const fields = Object.keys(now) as (keyof Fields)[];
  const changed = fields.filter((field) => !dequal(now[field], before[field]));
  return Object.fromEntries(changed.map((field) => [field, now[field]])) as Partial<Fields>;
}

export const hasFields = (fields: object): boolean => Object.keys(fields).length > 0;
