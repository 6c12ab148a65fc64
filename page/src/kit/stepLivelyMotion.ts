/** Keyframes whose names begin so go on for as long as a bot is at work. */
const LIVELY = 'lively-';
const STEP_MS = 250;

/**
 * Lets what shows a bot at work move in steps, and rest while the person looks elsewhere. Drawn at
 * every frame, a busy crew takes a third of a core on a computer without a graphics card.
 */
export function stepLivelyMotion(): () => void {
  let timer: ReturnType<typeof setInterval> | undefined;

  function step() {
    const motions = hold();
    if (motions.length === 0) return rest();
    for (const motion of motions) motion.currentTime = Number(motion.currentTime) + STEP_MS;
  }

  function rest() {
    clearInterval(timer);
    timer = undefined;
  }

  function goOn() {
    hold();
    if (document.hasFocus()) timer ??= setInterval(step, STEP_MS);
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

function hold(): Animation[] {
  const motions = document
    .getAnimations()
    .filter((motion) => motion instanceof CSSAnimation && motion.animationName.startsWith(LIVELY));
  for (const motion of motions) motion.pause();
  return motions;
}
