/** Whoever closes what a card or a line opened finds the focus here, wherever that stands by then. */
export const workCardId = (id: string) => `tovrane-work-card-${id}`;

/** A card that opens beside its view, and stays marked while it is open, as on the board. */
export const WORK_CARD =
  'flex h-full w-full cursor-(--cursor-interactive) rounded-2xl border border-border text-start outline-2 -outline-offset-2 outline-transparent transition-colors hover:bg-surface-secondary focus-visible:outline-focus aria-pressed:border-focus aria-pressed:bg-accent/8 aria-pressed:ring-[0.5px] aria-pressed:ring-focus';
