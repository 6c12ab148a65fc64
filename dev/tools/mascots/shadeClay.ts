// Turns drawn outlines into lit clay: each lump swells to a rounded height,
// touching lumps flow together, and one light shades the whole.

export interface Lump {
  /** How much of each pixel the lump covers, 0 to 1, row by row. */
  readonly coverage: Float32Array;
  /** How far it stands before (or behind) the other lumps, in pixels. */
  readonly lift: number;
  /** Set for what is pressed onto the clay below it, or into it when negative. */
  readonly relief?: number | undefined;
}

const nothing = -Infinity;

/** The shade of every pixel, 0.5 being the clay's own colour; NaN where there is no clay. */
export function shadeClay(lumps: readonly Lump[], size: number): Float32Array {
  const unit = size / 100;
  const heights = joinLumps(lumps, size);
  const touch = fingerMarks(size);
  const ground = heights.map((height) => (height === nothing ? 0 : height));
  const near = blur(ground, size, Math.round(1.6 * unit));
  const around = blur(ground, size, Math.round(5 * unit));

  return heights.map((height, at) => {
    if (height === nothing) return Number.NaN;
    // Past the outline the clay curves away, or the edge would be lit like a flat cut.
    const heightAt = (other: number) => {
      const value = heights[other] ?? nothing;
      return value === nothing ? height - 2.5 : value + touch[other]!;
    };
    const normal = unitVector(
      (heightAt(at - 1) - heightAt(at + 1)) / 2,
      (heightAt(at - size) - heightAt(at + size)) / 2,
      1,
    );
    const crease = clamp((near[at]! - height) / (3 * unit));
    const hollow = clamp((around[at]! - height) / (14 * unit));
    return lightOn(normal) * (1 - 0.3 * crease) * (1 - 0.3 * hollow);
  });
}

type Vector = readonly [x: number, y: number, z: number];

const lamp = unitVector(-0.45, -0.7, 0.62);
const glint = unitVector(lamp[0], lamp[1], lamp[2] + 1);

function lightOn(normal: Vector): number {
  const facing = clamp((dot(normal, lamp) + 0.5) / 1.5);
  const shine = clamp(dot(normal, glint));
  // The ground throws some light back, so that no side sinks into a dark theme.
  const bounce = clamp(normal[1] * 0.8 + normal[0] * 0.4) * (1 - normal[2]);
  return 0.3 + 0.28 * facing + 0.09 * shine ** 9 + 0.13 * shine ** 60 + 0.12 * bounce;
}

function joinLumps(lumps: readonly Lump[], size: number): Float32Array {
  const seam = (5 * size) / 100;
  const joined = new Float32Array(size * size).fill(nothing);
  for (const { coverage, lift, relief } of lumps) {
    const heights = swell(coverage, size);
    for (const [at, covered] of coverage.entries()) {
      if (covered === 0) continue;
      const before = joined[at]!;
      if (relief !== undefined) {
        joined[at] = before + relief * heights[at]!;
        continue;
      }
      const height = 0.85 * heights[at]! + lift;
      joined[at] = before === nothing ? height : smoothMaximum(before, height, seam);
    }
  }
  return joined;
}

/** Heights as of a skin blown up from behind the outline: a disc becomes half a ball. */
function swell(coverage: Float32Array, size: number): Float32Array {
  // Solved on ever finer grids, each starting from the last: the finest alone would take minutes.
  let solved: Float32Array | undefined;
  for (let grid = size / 16; grid <= size; grid *= 2) {
    const scale = size / grid;
    const next = new Float32Array(grid * grid);
    const inside: number[] = [];
    for (let y = 1; y < grid - 1; y++) {
      for (let x = 1; x < grid - 1; x++) {
        const from = Math.floor((y + 0.5) * scale) * size + Math.floor((x + 0.5) * scale);
        if (!coverage[from]) continue;
        inside.push(y * grid + x);
        next[y * grid + x] = 4 * (solved?.[(y >> 1) * (grid >> 1) + (x >> 1)] ?? 0);
      }
    }
    relax(next, inside, grid, solved ? 120 : 400);
    solved = next;
  }
  return solved!.map((value) => 2 * Math.sqrt(Math.max(0, value)));
}

function relax(values: Float32Array, inside: readonly number[], grid: number, rounds: number) {
  for (let round = 0; round < rounds; round++) {
    for (const at of inside) {
      const around = values[at - 1]! + values[at + 1]! + values[at - grid]! + values[at + grid]!;
      values[at]! += 1.9 * ((around + 1) / 4 - values[at]!);
    }
  }
}

/** The faint dents of a thing made by hand, the same at every run. */
function fingerMarks(size: number): Float32Array {
  let seed = 7;
  const grain = new Float32Array(size * size).map(() => {
    seed = (Math.imul(seed, 1103515245) + 12345) & 0x7fffffff;
    return seed / 0x7fffffff - 0.5;
  });
  return blur(grain, size, Math.round(0.025 * size)).map((value) => 110 * value);
}

function blur(values: Float32Array, size: number, radius: number): Float32Array {
  let current = values;
  for (const step of [1, size, 1, size, 1, size]) {
    const across = step === 1 ? size : 1;
    const next = new Float32Array(values.length);
    for (let line = 0; line < size; line++) {
      const at = (place: number) =>
        current[line * across + Math.min(size - 1, Math.max(0, place)) * step]!;
      let sum = 0;
      for (let place = -radius; place <= radius; place++) sum += at(place);
      for (let place = 0; place < size; place++) {
        next[line * across + place * step] = sum / (2 * radius + 1);
        sum += at(place + radius + 1) - at(place - radius);
      }
    }
    current = next;
  }
  return current;
}

function smoothMaximum(a: number, b: number, seam: number): number {
  const overlap = Math.max(seam - Math.abs(a - b), 0) / seam;
  return Math.max(a, b) + (overlap * overlap * seam) / 4;
}

function unitVector(x: number, y: number, z: number): Vector {
  const length = Math.hypot(x, y, z);
  return [x / length, y / length, z / length];
}

function dot(a: Vector, b: Vector): number {
  return a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
}

function clamp(value: number): number {
  return Math.min(1, Math.max(0, value));
}
