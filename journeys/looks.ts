// What a person sees of a control, beyond that it is there.
import type { Locator } from 'playwright-core';

/** By how many pixels its text is wider than the room for it. */
export const cutOff = (control: Locator): Promise<number> =>
  control.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth);

/** By how many pixels it stands out of another, on any side. */
export async function standsOut(inner: Locator, outer: Locator): Promise<number> {
  const [a, b] = [(await inner.boundingBox())!, (await outer.boundingBox())!];
  const sides = [
    b.x - a.x,
    b.y - a.y,
    a.x + a.width - b.x - b.width,
    a.y + a.height - b.y - b.height,
  ];
  return Math.max(0, ...sides);
}

/** How well two surfaces can be told apart: 1 is not at all, and from 3 on anybody can. */
export async function contrast(one: Locator, other: Locator): Promise<number> {
  const [a, b] = [await brightness(one), await brightness(other)];
  return (Math.max(a, b) + 0.05) / (Math.min(a, b) + 0.05);
}

const brightness = (surface: Locator): Promise<number> =>
  surface.evaluate((element) => {
    const paint = new OffscreenCanvas(1, 1).getContext('2d')!;
    paint.fillStyle = getComputedStyle(element).backgroundColor;
    paint.fillRect(0, 0, 1, 1);
    const [red = 0, green = 0, blue = 0] = [...paint.getImageData(0, 0, 1, 1).data].map((value) =>
      value <= 10 ? value / 3294 : ((value / 255 + 0.055) / 1.055) ** 2.4,
    );
    return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
  });
