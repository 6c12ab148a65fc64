// What tools are given and give back, of which nobody promises a shape.

export type PlainObject = Readonly<Record<string, unknown>>;

export const asPlainObject = (value: unknown): PlainObject | undefined =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
    ? (value as PlainObject)
    : undefined;

/** For who looks for fields, and finds none in anything else. */
export const asRecord = (value: unknown): PlainObject => asPlainObject(value) ?? {};

/** Longer texts would cost too much for what they tell. */
const MAX_PARSED_CHARS = 16_000;

/** The value that a text stands for; the text itself when it isn't JSON. */
export function parseJsonString(value: unknown): unknown {
  if (typeof value !== 'string' || value.length > MAX_PARSED_CHARS) return value;
  try {
    return JSON.parse(value);
  } catch {
    return value;
  }
}
