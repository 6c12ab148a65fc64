import type { Skill } from '@tovrane/shared/models';
import { useState } from 'react';
import type { ApiClient } from '../api/ApiClient';
import { useApiClient } from '../api/ApiClientContext';
import { toApiFailure } from '../api/apiFailure';
import { useHeldDialog } from '../kit/heldDialog';
import { useCrew, useCrewState } from '../live/CrewContext';
import type { Translate } from '../text/createTranslation';
import { useT } from '../text/translation';
import { skillFailureText } from './skillReviewState';

type SkillAction = 'saving' | 'revising' | 'approving';

interface SkillActionsProps {
  skill: Skill;
  onSkillChange(skill: Skill): void;
  onBusyChange(isBusy: boolean): void;
}

interface SkillRequest {
  action: SkillAction;
  send(client: ApiClient): Promise<Skill>;
  done(skill: Skill): string;
  failureText?: typeof skillFailureText;
}

/** Sends one change at a time, and tells how it went. */
export function useSkillActions({ skill, onSkillChange, onBusyChange }: SkillActionsProps) {
  const t: Translate = useT();
  const client = useApiClient();
  const { adoptSkillVersion } = useCrew();
  const recordings = useCrewState((crew) => crew.recordingByBot);
  const [busy, setBusy] = useState<SkillAction | null>(null);
  // What is under way would end unseen.
  useHeldDialog(busy !== null);
  const [notice, setNotice] = useState<string>();
  const [failure, setFailure] = useState<string>();

  /** The recording that the skill was made from leads to its newest version. */
  function tellRecording(changed: Skill) {
    for (const [botId, recording] of recordings) {
      if (recording.kind === 'ready' && recording.skillId === skill.id) {
        adoptSkillVersion(botId, changed.id);
      }
    }
  }

  /** Whether it was done. */
  async function act({
    action,
    send,
    done,
    failureText = skillFailureText,
  }: SkillRequest): Promise<boolean> {
    if (busy) return false;
    setBusy(action);
    onBusyChange(true);
    setFailure(undefined);
    try {
      const changed = await send(client);
      tellRecording(changed);
      onSkillChange(changed);
      setNotice(done(changed));
      return true;
    } catch (error) {
      setFailure(failureText(toApiFailure(error), t));
      return false;
    } finally {
      setBusy(null);
      onBusyChange(false);
    }
  }

  return {
    busy,
    notice,
    failure,
    act,
    clearMessages() {
      setNotice(undefined);
      setFailure(undefined);
    },
  };
}
