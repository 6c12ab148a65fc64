import { useRef } from 'react';
import { RequestDialog } from '../kit/RequestDialog';
import { useRoomDialogs } from '../navigation/DialogsContext';
import { SkillReviewBody } from './SkillReviewBody';

/** Where a person reads what a bot has learned, has it changed, and lets it run. */
export function SkillReviewDialog() {
  const { reviewSkillId, setReviewSkillId } = useRoomDialogs();
  const isBusy = useRef(false);
  return (
    <RequestDialog
      request={reviewSkillId}
      // What is under way would end unseen.
      onClose={() => !isBusy.current && setReviewSkillId(null)}
      size="lg"
    >
      {(skillId) => (
        <SkillReviewBody
          skillId={skillId}
          onBusyChange={(busy) => {
            isBusy.current = busy;
          }}
        />
      )}
    </RequestDialog>
  );
}
