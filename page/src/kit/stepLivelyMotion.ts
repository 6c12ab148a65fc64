/** Keyframes whose names begin so show a bot at work. */
const LIVELY = 'lively-';
const STEP_MS = 300;
/** The pulse of a dot, which may be all that moves: bright or pale is enough then. */
const PULSE = 'lively-pulse';
const PULSE_STEP_MS = 1000;

/**
 * Lets what shows a bot at work move in steps, and rest while the person looks elsewhere. Drawn at
 * every frame, a busy crew takes a third of a core on a computer without a graphics card.
 */
export function stepLivelyMotion(): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let now = 0;

  function step() {
    const motions = hold();
    if (motions.length === 0) return rest();
    const isPulseAlone = motions.every(({ animationName }) => animationName === PULSE);
    const pace = isPulseAlone ? PULSE_STEP_MS : STEP_MS;
    // In whole steps, or a pulse could be halfway each time.
    now += pace - (now % pace);
    for (const motion of motions) motion.currentTime = now;
    timer = setTimeout(step, pace);
  }

  function rest() {
    clearTimeout(timer);
    timer = undefined;
  }

  function goOn() {
    hold();
    if (document.hasFocus()) timer ??= setTimeout(step, STEP_MS);
  }

  const whenBegun = ({ animationName }: AnimationEvent) => {
    if (animationName.startsWith(LIVELY)) goOn();
  };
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

const held = new WeakSet<Animation>();

function hold(): CSSAnimation[] {
  const motions = document
    .getAnimations()
    .filter((motion) => motion instanceof CSSAnimation)
    .filter(({ animationName }) => animationName.startsWith(LIVELY));
  for (const motion of motions) {
    // Asked for again, it would draw up the styles each time.
    if (held.has(motion)) continue;
    motion.pause();
    held.add(motion);
  }
  return motions;
}
