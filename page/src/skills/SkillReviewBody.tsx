import { Chip, Modal } from '@heroui/react';
import type { Skill } from '@tovrane/shared/models';
import { useCallback, useState } from 'react';
import type { ApiClient } from '../api/ApiClient';
import { getSkill } from '../api/skills';
import { useLoaded } from '../api/useLoaded';
import { LoadFailure } from '../kit/LoadFailure';
import { Spinner } from '../kit/Spinner';
import { useT } from '../text/translation';
import { SkillEditor } from './SkillEditor';
import { SKILL_STATUS, skillFailureText } from './skillReviewState';

export function SkillReviewBody({ skillId }: { skillId: string }) {
  const t = useT();
  const request = useCallback((client: ApiClient) => getSkill(client, skillId), [skillId]);
  const { value: loaded, failure, reload } = useLoaded(request, 0);
  const [changed, setChanged] = useState<Skill>();
  const [isBusy, setBusy] = useState(false);
  const skill = changed ?? loaded;

  return (
    <Modal.Dialog>
      <Modal.CloseTrigger aria-label={t('skills.skillReviewBody.close')} isDisabled={isBusy} />
      <Modal.Header className="mb-2">
        <Modal.Heading>{t('skills.skillReviewBody.reviewSkill')}</Modal.Heading>
        {skill && <SkillStanding skill={skill} />}
      </Modal.Header>
      {skill ? (
        <SkillEditor skill={skill} onSkillChange={setChanged} onBusyChange={setBusy} />
      ) : failure ? (
        <LoadFailure text={skillFailureText(failure, t)} onRetry={reload} />
      ) : (
        <Modal.Body>
          <p role="status" className="flex items-center gap-3 py-8 text-sm text-muted">
            <Spinner />
            {t('skills.skillReviewBody.loadingSkill')}
          </p>
        </Modal.Body>
      )}
    </Modal.Dialog>
  );
}

function SkillStanding({ skill: { name, version, status } }: { skill: Skill }) {
  const t = useT();
  const { labelKey, noteKey, tone } = SKILL_STATUS[status];
  return (
    <>
      <div className="flex flex-wrap items-center gap-2">
        <code className="text-sm break-all text-foreground">{name}</code>
        <Chip size="sm" variant="soft" color={tone}>
          {t(labelKey)}
        </Chip>
        <Chip size="sm" variant="soft">
          {t('skills.skillReviewState.version', { version })}
        </Chip>
      </div>
      <p className="text-sm text-muted">{t(noteKey)}</p>
    </>
  );
}
