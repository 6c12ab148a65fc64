/** Remembers what was computed for each object, as long as the object lives. It must never change. */
export function oncePerObject<Subject extends object, Result>(
  compute: (subject: Subject) => Result,
): (subject: Subject) => Result {
  const results = new WeakMap<Subject, { result: Result }>();
  return (subject) => {
    const known = results.get(subject);
    if (known) return known.result;
    const result = compute(subject);
    results.set(subject, { result });
    return result;
  };
}
