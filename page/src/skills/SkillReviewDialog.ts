import { lazyDialog } from '../navigation/lazyDialog';

export const SkillReviewDialog = lazyDialog(
  ({ reviewSkillId }) => reviewSkillId !== null,
  async () => (await import('./SkillReviewModal')).SkillReviewModal,
);
