// What a mascot looks like, from nothing but its bot: the same in every window and after every start.
import type { BotStatus } from '@tovrane/shared/enums';
import { AvatarShapeSchema } from '@tovrane/shared/models';

/** A shape's place in this list is its variant. */
export const MASCOT_SHAPE_ORDER = AvatarShapeSchema.options;

const shapeCount = MASCOT_SHAPE_ORDER.length;

/** FNV-1a over the first UTF-16 unit of each character: changing it gives every bot a new face. */
export function fnv1a32(text: string): number {
  let hash = 2166136261;
  for (const character of text) {
    hash = Math.imul(hash ^ character.charCodeAt(0), 16777619) >>> 0;
  }
  return hash;
}

export function variantOfShape(shape: string | null | undefined, name: string): number {
  const chosen = MASCOT_SHAPE_ORDER.findIndex((known) => known === shape);
  return mascotVariant(chosen, name);
}

export function mascotVariant(variant: number, name: string): number {
  return (Number.isInteger(variant) && variant >= 0 ? variant : fnv1a32(name)) % shapeCount;
}

/** Seconds by which a mascot lags the others, so that a crew does not blink as one. */
export function mascotPhase(name: string): number {
  return ((fnv1a32(name) % 7) * 45) / 100;
}

export function mascotActivity(status?: BotStatus | null): string {
  if (status === 'THINKING') return 'thinking';
  return status === 'ACTING' ? 'acting' : 'idle';
}

/** Tables that turn the body's neutral clay into a colour: middle grey becomes the colour itself. */
export function clayTint(color: string): { red: string; green: string; blue: string } {
  const table = (at: number) => `0 ${Number.parseInt(color.slice(at, at + 2), 16) / 255} 1`;
  return { red: table(1), green: table(3), blue: table(5) };
}
