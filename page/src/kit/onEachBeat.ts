/** In `avatar/mascot.css`, each beat of a gesture is a pose. */
export const BEAT_MS = 500;

const whatMoves = new Set<() => void>();
let timer: ReturnType<typeof setInterval> | undefined;

/**
 * Calls until told to stop. Whatever changes by itself, for as long as a bot works, does so at the
 * same beat: each time for itself, the page would be drawn up more often than anybody can see.
 */
export function onEachBeat(move: () => void): () => void {
  whatMoves.add(move);
  timer ??= setInterval(() => whatMoves.forEach((each) => each()), BEAT_MS);
  return () => {
    whatMoves.delete(move);
    if (whatMoves.size > 0) return;
    clearInterval(timer);
    timer = undefined;
  };
}
