// Values on their way between a page and the main process. Electron clones them,
// and a clone keeps an absent value apart from null; plain JSON wouldn't.

interface Absent {
  $absent: true;
}

export function pack(value: unknown): unknown {
  if (value === undefined) return { $absent: true } satisfies Absent;
  if (Array.isArray(value)) return value.map(pack);
  if (typeof value === 'object' && value !== null) {
    const prototype = Object.getPrototypeOf(value) as object | null;
    if (prototype !== null && Object.getPrototypeOf(prototype) !== null) throw notPlain(value);
    return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, pack(field)]));
  }
  if (['function', 'symbol', 'bigint'].includes(typeof value)) throw notPlain(value);
  return value;
}

export function unpack(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(unpack);
  if (typeof value !== 'object' || value === null) return value;
  if ('$absent' in value) return undefined;
  return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, unpack(field)]));
}

const notPlain = (value: unknown): Error =>
  new Error(`Only plain data passes between a page and the main process: ${String(value)}`);
