// The mascots are drawn in ../mascots/family.svg; dev/tools/mascots turns them into these pictures.

/** The point between each mascot's eyes, about which it blinks. Mascots are drawn on 100 by 100. */
export const MASCOT_EYE_CENTERS = [
  { id: 'circle', x: 53.264, y: 46.201 },
  { id: 'square', x: 49.654, y: 45.026 },
  { id: 'polygon', x: 51.552, y: 48.156 },
  { id: 'egg', x: 49.349, y: 39.324 },
  { id: 'bulb', x: 52.482, y: 49.708 },
  { id: 'cloud', x: 50.852, y: 46.992 },
  { id: 'shield', x: 51.522, y: 49.824 },
  { id: 'splat', x: 52.798, y: 49.335 },
] as const;

/** Each mascot's pictures, to be laid one over the other. */
export const MASCOT_LAYERS = MASCOT_EYE_CENTERS.map(({ id }) => ({
  body: pictureFile(`${id}-body`),
  face: pictureFile(`${id}-face`),
  eyes: pictureFile(`${id}-eyes`),
  nose: pictureFile(`${id}-nose`),
}));

function pictureFile(name: string): string {
  return new URL(`./mascots/${name}.webp`, import.meta.url).href;
}
