/** The pill gives a little under a message that leaves. */
export function pressPill(pill: HTMLElement): void {
  const prefersCalm =
    matchMedia('(prefers-reduced-motion: reduce)').matches ||
    pill.closest('[data-reduce-motion="true"]') !== null;
  if (prefersCalm) return;
  for (const animation of pill.getAnimations()) animation.cancel();
  const duration = Number.parseFloat(getComputedStyle(pill).getPropertyValue('--motion-enter'));
  pill.animate(
    [{ transform: 'none' }, { transform: 'translateY(1px)', offset: 0.35 }, { transform: 'none' }],
    { duration: duration || 220, easing: 'cubic-bezier(0.2, 0.8, 0.2, 1)' },
  );
}
