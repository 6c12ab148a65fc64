import { useExperience } from '../account/ExperienceContext';
import { lazyDialog } from '../kit/lazyView';

/** Ready-made crews and bots. */
export const TemplatesDialog = lazyDialog(
  async () => (await import('./TemplatesModal')).TemplatesModal,
  () => {
    const experience = useExperience();
    return experience?.templates ? experience.closeTemplates : null;
  },
);
