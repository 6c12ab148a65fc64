import { z } from './zod';

/**
 * The body of a change names what changes. One with no field that we know would be
 * answered as a success and change nothing, so it is refused.
 */
export function updateBody<Fields extends z.ZodRawShape>(fields: Fields) {
  return z
    .object(fields)
    .partial()
    .refine((body) => Object.values(body).some((value) => value !== undefined), {
      error: 'at least one field must be provided',
    });
}
