import type { ComponentProps } from 'react';
import { useExperience } from '../account/ExperienceContext';
import { lazyView } from '../kit/lazyView';
import { useHasBeen } from '../store/useHasBeen';

const TemplatesModal = lazyView(async () => (await import('./TemplatesModal')).TemplatesModal, {
  isSilent: true,
});

/** Ready-made crews and bots. Most people open it once: its code is fetched when they do. */
export function TemplatesDialog(props: ComponentProps<typeof TemplatesModal>) {
  const wasAsked = useHasBeen(Boolean(useExperience()?.templates));
  return wasAsked && <TemplatesModal {...props} />;
}
