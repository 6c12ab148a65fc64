export interface Point {
  x: number;
  y: number;
}

/** Points that a line joins. It begins anew with the next segment. */
export type Segment = readonly Point[];

const at = (x: number, y: number) => `${x.toFixed(2)} ${y.toFixed(2)}`;

/** A smooth line that never rises above or falls below the points that it joins. */
export const monotonePath = (segments: readonly Segment[]): string =>
  segments
    .filter((segment) => segment.length > 0)
    .map(segmentPath)
    .join(' ');

function segmentPath(points: Segment): string {
  const start = `M ${at(points[0]!.x, points[0]!.y)}`;
  if (points.length === 1) return start;
  if (points.length === 2) return `${start} L ${at(points[1]!.x, points[1]!.y)}`;

  const tangents = tangentsOf(points);
  const curves = points.slice(1).map((end, before) => {
    const begin = points[before]!;
    const third = (end.x - begin.x) / 3;
    const leaving = at(begin.x + third, begin.y + tangents[before]! * third);
    const arriving = at(end.x - third, end.y - tangents[before + 1]! * third);
    return `C ${leaving} ${arriving} ${at(end.x, end.y)}`;
  });
  return [start, ...curves].join(' ');
}

/** The slope at each point: level at every peak and valley. */
function tangentsOf(points: Segment): number[] {
  const intervals = points.slice(1).map((end, before) => {
    const width = end.x - points[before]!.x;
    return { width, slope: width === 0 ? 0 : (end.y - points[before]!.y) / width };
  });
  return points.map((_, index) => {
    const before = intervals[index - 1];
    const after = intervals[index];
    if (!before || !after) return (before ?? after)!.slope;
    if (before.slope * after.slope <= 0) return 0;
    const weightBefore = before.width + 2 * after.width;
    const weightAfter = 2 * before.width + after.width;
    return (weightBefore + weightAfter) / (weightBefore / before.slope + weightAfter / after.slope);
  });
}

/** What lies between a line and the baseline. */
export const areaPath = (segments: readonly Segment[], baseline: number): string =>
  segments
    .filter((segment) => segment.length > 1)
    .map((segment) => {
      const end = at(segment.at(-1)!.x, baseline);
      return `${segmentPath(segment)} L ${end} L ${at(segment[0]!.x, baseline)} Z`;
    })
    .join(' ');

/** What lies between two lines. */
export function bandPath(upper: Segment, lower: Segment): string {
  if (upper.length < 2 || lower.length < 2) return '';
  return `${segmentPath(upper)} ${segmentPath(lower.toReversed()).replace('M', 'L')} Z`;
}

const FULL_TURN = 2 * Math.PI;

const arc = (radius: number, isLarge: boolean, isClockwise: boolean, to: string) =>
  `A ${radius} ${radius} 0 ${Number(isLarge)} ${Number(isClockwise)} ${to}`;

/** A piece of a ring. Angles are in radians, clockwise from the top. */
export function donutSlicePath(
  cx: number,
  cy: number,
  outer: number,
  inner: number,
  start: number,
  end: number,
): string {
  const sweep = end - start;

  // An arc that ends where it begins draws nothing, so a whole ring takes two.
  if (sweep >= FULL_TURN - 0.0001) {
    const ring = (radius: number, isClockwise: boolean) =>
      [
        `M ${at(cx + radius, cy)}`,
        arc(radius, true, isClockwise, at(cx - radius, cy)),
        arc(radius, true, isClockwise, at(cx + radius, cy)),
      ].join(' ');
    return `${ring(outer, true)} ${ring(inner, false)} Z`;
  }

  const on = (radius: number, angle: number) => {
    const fromRight = angle - Math.PI / 2;
    return at(cx + radius * Math.cos(fromRight), cy + radius * Math.sin(fromRight));
  };
  const isLarge = sweep > Math.PI;
  return [
    `M ${on(outer, start)}`,
    arc(outer, isLarge, true, on(outer, end)),
    `L ${on(inner, end)}`,
    arc(inner, isLarge, false, on(inner, start)),
    'Z',
  ].join(' ');
}
