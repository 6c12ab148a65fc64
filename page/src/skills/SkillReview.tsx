/*
 * Loads one skill and shows it in a dialog, with a spinner, a failure with a retry button, or the
 * editor. The loaded skill is kept here, so a change made in the editor updates the name, version
 * and status in the header too. Whether an action is running comes up from the editor and is
 * passed on to the parent.
 */
import { Button, Chip, Modal } from '@heroui/react';
import type { Skill } from '@tovrane/shared/models';
import { useEffect, useState } from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { toApiFailure, type ApiFailure } from '../api/apiFailure';
import { getSkill } from '../api/skills';
import { FailureLine } from '../kit/FailureLine';
import { Spinner } from '../kit/Spinner';
import { useT } from '../text/translation';
import { SkillEditor } from './SkillEditor';
import { SKILL_STATUS, skillFailureText } from './skillReviewState';

interface SkillReviewProps {
  skillId: string;
  onBusyChange(isBusy: boolean): void;
}

/**
 * One value instead of separate flags, so a skill exists only when ready and a failure only when
 * failed; checking status gives access to the right field.
 */
type Loaded =
  | { status: 'loading' }
  | { status: 'ready'; skill: Skill }
  | { status: 'failed'; failure: ApiFailure };

export function SkillReview({ skillId, onBusyChange }: SkillReviewProps) {
  const t = useT();
  const client = useApiClient();
  const [loaded, setLoaded] = useState<Loaded>({ status: 'loading' });
  const [isBusy, setBusy] = useState(false);
  const { status } = loaded;

  useEffect(() => {
    // Status is among the dependencies, so 'loading' is what starts a request: on mount, and again
    // when the retry button sets it. Once an answer is stored, the effect runs again and stops
    // here.
    if (status !== 'loading') return undefined;
    // Belongs to this one run of the effect. The cleanup sets it to false when the dialog goes
    // away or the client or skill changes, and a late answer is then dropped instead of replacing
    // a newer one.
    let isAwaited = true;
    const settle = (answer: Loaded) => isAwaited && setLoaded(answer);
    getSkill(client, skillId).then(
      (skill) => settle({ status: 'ready', skill }),
      (error: unknown) => settle({ status: 'failed', failure: toApiFailure(error) }),
    );
    return () => {
      isAwaited = false;
    };
  }, [client, skillId, status]);

  return (
    <Modal.Dialog>
      <Modal.CloseTrigger aria-label={t('skills.skillReviewBody.close')} isDisabled={isBusy} />
      <Modal.Header className="mb-2">
        <Modal.Heading>{t('skills.skillReviewBody.reviewSkill')}</Modal.Heading>
        {status === 'ready' && <SkillStanding skill={loaded.skill} />}
      </Modal.Header>
      {status === 'loading' && (
        <Modal.Body>
          <p role="status" className="flex items-center gap-3 py-8 text-sm text-muted">
            <Spinner />
            {t('skills.skillReviewBody.loadingSkill')}
          </p>
        </Modal.Body>
      )}
      {status === 'failed' && (
        <>
          <FailureLine text={skillFailureText(loaded.failure, t)} />
          <Modal.Footer className="mt-5">
            <Button variant="secondary" onPress={() => setLoaded({ status: 'loading' })}>
              {t('skills.skillReviewBody.tryAgain')}
            </Button>
          </Modal.Footer>
        </>
      )}
      {status === 'ready' && (
        <SkillEditor
          skill={loaded.skill}
          onSkillChange={(skill) => setLoaded({ status: 'ready', skill })}
          onBusyChange={(busy) => {
            // Needed in both places: here it disables the close button while an action runs, and
            // the parent learns of it through its own callback.
            setBusy(busy);
            onBusyChange(busy);
          }}
        />
      )}
    </Modal.Dialog>
  );
}

function SkillStanding({ skill: { name, version, status } }: { skill: Skill }) {
  const t = useT();
  // Label, note and colour come from one entry per status, so the chip and the sentence below it
  // can't contradict each other. A new status needs an entry there, or taking these fields apart
  // would throw.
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
