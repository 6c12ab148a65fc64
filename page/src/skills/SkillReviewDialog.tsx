import { RequestDialog } from '../kit/RequestDialog';
import { useRoomDialogs } from '../navigation/DialogsContext';
import { SkillReviewBody } from './SkillReviewBody';

/** Where a person reads what a bot has learned, has it changed, and lets it run. */
export function SkillReviewDialog() {
  const { reviewSkillId, setReviewSkillId } = useRoomDialogs();
  return (
    <RequestDialog request={reviewSkillId} onClose={() => setReviewSkillId(null)} size="lg">
      {(skillId) => <SkillReviewBody skillId={skillId} />}
    </RequestDialog>
  );
}
