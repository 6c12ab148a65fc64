import { BEAT_MS, onEachBeat } from './onEachBeat';

/** Keyframes whose names begin so show a bot at work. */
const LIVELY = 'lively-';

/**
 * Lets what shows a bot at work move in steps, and rest while the person looks elsewhere. Drawn at
 * every frame, a busy crew takes a third of a core on a computer without a graphics card.
 */
export function stepLivelyMotion(): () => void {
  const motions = new Set<Animation>();
  let stop: (() => void) | undefined;

  function step() {
    // What its element left behind, or no longer shows.
    for (const motion of motions) if (motion.playState === 'idle') motions.delete(motion);
    if (motions.size === 0) return rest();
    // To read one after the other has been set would draw up the styles once for each.
    const next = [...motions].map(
      (motion) => [motion, Number(motion.currentTime) + BEAT_MS] as const,
    );
    for (const [motion, time] of next) motion.currentTime = time;
  }

  function rest() {
    stop?.();
    stop = undefined;
  }

  function goOn() {
    if (document.hasFocus()) stop ??= onEachBeat(step);
  }

  function whenBegun({ target, animationName }: AnimationEvent) {
    if (!animationName.startsWith(LIVELY)) return;
    for (const motion of (target as Element).getAnimations()) {
      if (!(motion instanceof CSSAnimation) || motion.animationName !== animationName) continue;
      motion.pause();
      motions.add(motion);
    }
    goOn();
  }

  document.addEventListener('animationstart', whenBegun);
  window.addEventListener('focus', goOn);
  window.addEventListener('blur', rest);
  return () => {
    rest();
    document.removeEventListener('animationstart', whenBegun);
    window.removeEventListener('focus', goOn);
    window.removeEventListener('blur', rest);
  };
}
