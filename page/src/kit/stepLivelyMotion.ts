import { BEAT_MS, onEachBeat } from './onEachBeat';

/** Keyframes whose names begin so show a bot at work. */
const LIVELY = 'lively-';

/**
 * Lets what shows a bot at work move in steps, and rest while the person looks elsewhere. Drawn at
 * every frame, a busy crew takes a third of a core on a computer without a graphics card.
 */
export function stepLivelyMotion(): () => void {
  let stop: (() => void) | undefined;

  function step() {
    const motions = hold();
    if (motions.length === 0) return rest();
    // To read one after the other has been set would draw up the styles once for each.
    const next = motions.map(nextBeat);
    for (const [index, motion] of motions.entries()) motion.currentTime = next[index]!;
  }

  function rest() {
    stop?.();
    stop = undefined;
  }

  function goOn() {
    hold();
    if (document.hasFocus()) stop ??= onEachBeat(step);
  }

  /** Nobody keeps its eyes shut until the person is back. */
  function restAtTheStart() {
    rest();
    for (const motion of hold()) motion.currentTime = 0;
  }

  const whenBegun = ({ animationName }: AnimationEvent) => {
    if (animationName.startsWith(LIVELY)) goOn();
  };
  document.addEventListener('animationstart', whenBegun);
  window.addEventListener('focus', goOn);
  window.addEventListener('blur', restAtTheStart);
  return () => {
    rest();
    document.removeEventListener('animationstart', whenBegun);
    window.removeEventListener('focus', goOn);
    window.removeEventListener('blur', restAtTheStart);
  };
}

/** What began between two beats joins the others, or its poses would never be seen. */
const nextBeat = ({ currentTime }: Animation) =>
  (Math.round(Number(currentTime) / BEAT_MS) + 1) * BEAT_MS;

const held = new WeakSet<Animation>();

function hold(): Animation[] {
  const motions = document
    .getAnimations()
    .filter((motion) => motion instanceof CSSAnimation && motion.animationName.startsWith(LIVELY));
  for (const motion of motions) {
    // Asked for again, it would draw up the styles each time.
    if (held.has(motion)) continue;
    motion.pause();
    held.add(motion);
  }
  return motions;
}
