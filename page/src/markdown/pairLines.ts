interface Pair {
  old: number;
  now: number;
  previous?: Pair | undefined;
}

/** The lines that stand once in each text: as many as have kept their order. */
export function pairLines(before: readonly string[], after: readonly string[]): Pair[] {
  const places = placesOf(after);
  /** The last pair of a row of each length: the one with the most lines still behind it. */
  const ends: Pair[] = [];
  for (const [line, old] of placesOf(before)) {
    const now = places.get(line) ?? null;
    if (old === null || now === null) continue;
    let length = 0;
    for (let most = ends.length; length < most;) {
      const half = (length + most) >> 1;
      if (ends[half]!.now < now) length = half + 1;
      else most = half;
    }
    ends[length] = { old, now, previous: ends[length - 1] };
  }
  const pairs: Pair[] = [];
  for (let pair = ends.at(-1); pair; pair = pair.previous) pairs.push(pair);
  return pairs.toReversed();
}

/** Where each line stands; null when there are several. */
function placesOf(lines: readonly string[]): Map<string, number | null> {
  const places = new Map<string, number | null>();
  for (const [at, line] of lines.entries()) places.set(line, places.has(line) ? null : at);
  return places;
}
