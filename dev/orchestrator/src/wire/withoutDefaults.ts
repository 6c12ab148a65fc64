import { z } from '@tovrane/shared/zod';

/** The same record without the fields for which its schema has a default. */
export function withoutDefaults(schema: z.ZodType, json: unknown): unknown {
  if (schema instanceof z.ZodNullable || schema instanceof z.ZodOptional) {
    return json === null ? null : withoutDefaults(schema.unwrap() as z.ZodType, json);
  }
  if (schema instanceof z.ZodArray) {
    return (json as unknown[]).map((item) => withoutDefaults(schema.element as z.ZodType, item));
  }
  if (schema instanceof z.ZodUnion) {
    const options = schema.options as z.ZodType[];
    const option = options.find((candidate) => candidate.safeParse(json).success);
    return option ? withoutDefaults(option, json) : json;
  }
  if (schema instanceof z.ZodObject) {
    const fields = schema.shape as Record<string, z.ZodType>;
    return Object.fromEntries(
      Object.entries(json as object).flatMap(([name, value]) => {
        const field = fields[name];
        if (field instanceof z.ZodDefault) return [];
        return [[name, field ? withoutDefaults(field, value) : value]];
      }),
    );
  }
  return json;
}
