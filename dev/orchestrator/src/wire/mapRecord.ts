import { z } from '@tovrane/shared/zod';

/** Changes a value inside a record. `place` is its name or number there, or empty. */
type Change = (schema: z.ZodType, json: unknown, place: string) => unknown;

/** The same record with whatever stands in it changed, each by the schema that describes it. */
export function mapRecord(schema: z.ZodType, json: unknown, change: Change): unknown {
  const inside = (inner: unknown, value: unknown, place = '') =>
    change(inner as z.ZodType, value, place);

  if (json === null || json === undefined) return json;
  if (
    schema instanceof z.ZodOptional ||
    schema instanceof z.ZodNullable ||
    schema instanceof z.ZodDefault
  ) {
    return inside(schema.unwrap(), json);
  }
  if (schema instanceof z.ZodUnion) {
    const options = schema.options as z.ZodType[];
    const option = options.find((candidate) => candidate.safeParse(json).success);
    return option ? inside(option, json) : json;
  }
  if (schema instanceof z.ZodArray) {
    return (json as unknown[]).map((item, index) => inside(schema.element, item, String(index)));
  }
  if (schema instanceof z.ZodObject) {
    const shape = schema.shape as Record<string, z.ZodType>;
    return Object.fromEntries(
      Object.entries(json as object).map(([name, value]) => [
        name,
        shape[name] ? inside(shape[name], value, name) : value,
      ]),
    );
  }
  return json;
}
