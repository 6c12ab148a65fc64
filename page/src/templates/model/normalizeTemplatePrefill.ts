/** What a bot has drafted for the set-up of a template. */
interface TemplatePrefill {
  goal: string;
  context: string;
}

/** Reads it from anything; undefined when there is nothing to fill in. */
export function normalizeTemplatePrefill(value: unknown): TemplatePrefill | undefined {
  if (typeof value !== 'object' || value === null) return undefined;
  const read = (name: keyof TemplatePrefill) => {
    const text: unknown = Reflect.get(value, name);
    return typeof text === 'string' ? text.trim() : '';
  };
  const prefill = { goal: read('goal'), context: read('context') };
  return prefill.goal || prefill.context ? prefill : undefined;
}
