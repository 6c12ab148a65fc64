import { useState, type ComponentProps } from 'react';
import { lazyView } from '../kit/lazyView';
import { useExperience } from '../navigation/ExperienceContext';

const TemplatesModal = lazyView(async () => (await import('./TemplatesModal')).TemplatesModal);

/** Ready-made crews and bots. Most people open it once: its code is fetched when they do. */
export function TemplatesDialog(props: ComponentProps<typeof TemplatesModal>) {
  const isAsked = Boolean(useExperience()?.templates);
  const [wasAsked, setAsked] = useState(isAsked);
  if (isAsked && !wasAsked) setAsked(true);
  return wasAsked && <TemplatesModal {...props} />;
}
