/*
 * Shows a skill's summary and runs the three actions on it: saving a hand-made draft, revising by
 * a written instruction, and approving. Each action goes through act from useSkillActions, which
 * also provides the busy state and the messages shown here. The skill itself belongs to the
 * parent, while the mode, the draft and the instruction are local and are reset together by show.
 * While an action runs, the inputs and buttons are locked, so a second one can't be started from
 * here.
 */
import { Button, Description, Label, Modal, TextField } from '@heroui/react';
import type { Skill } from '@tovrane/shared/models';
import { Check } from 'lucide-react';
import { useState, type ReactNode } from 'react';
import { approveSkill, reviseSkill, updateSkill } from '../api/skills';
import { FailureLine } from '../kit/FailureLine';
import { TextArea } from '../kit/TextArea';
import { useT } from '../text/translation';
import { SkillDeveloperView } from './SkillDeveloperView';
import {
  reviseFailureText,
  revisionInstructionProblem,
  skillDraftOf,
  skillParamRows,
  skillPatch,
} from './skillReviewState';
import { useSkillActions } from './useSkillActions';

interface SkillEditorProps {
  skill: Skill;
  /**
   * Hands a changed skill to the owner, which passes it back in as the skill prop; the editor
   * keeps no copy apart from the draft.
   */
  onSkillChange(skill: Skill): void;
  onBusyChange(isBusy: boolean): void;
}

/** What a skill does, in plain words; and two ways to change it: by saying so, or by hand. */
export function SkillEditor(props: SkillEditorProps) {
  const t = useT();
  const { skill } = props;
  // The whole props go in, since the hook gets the callbacks to the parent along with them.
  const { busy, notice, failure, act, clearMessages } = useSkillActions(props);
  const [isEditing, setEditing] = useState(false);
  // The initial draft is taken only on mount. A skill that changes later doesn't reach it by
  // itself, so show has to set it again.
  const [draft, setDraft] = useState(() => skillDraftOf(skill));
  const [instruction, setInstruction] = useState('');
  // Worked out for an empty instruction too, so that it can disable the update button. The text is
  // shown only once something other than spaces has been typed, which spares a person an error
  // before they start.
  const instructionProblem = revisionInstructionProblem(instruction, t);

  // Resets both ways of editing, so whatever was typed in either is dropped. After a request,
  // shown must be the skill from the answer: the default is the one from the render in which the
  // action began, and would put the old script back into the draft.
  function show(mode: 'edit' | 'view', shown = skill) {
    setEditing(mode === 'edit');
    setDraft(skillDraftOf(shown));
    setInstruction('');
  }

  // For the edit and cancel buttons, where an earlier notice or failure no longer applies.
  // Finished actions call show instead and return a new notice.
  function turnTo(mode: 'edit' | 'view') {
    show(mode);
    clearMessages();
  }

  const save = () => {
    // Null when the draft holds nothing to send compared with the skill; then no request is made
    // and the editor stays in its mode.
    const patch = skillPatch(draft, skill);
    if (!patch) return;
    void act({
      action: 'saving',
      send: (client) => updateSkill(client, skill.id, patch),
      done(saved) {
        show('view', saved);
        return t('skills.skillReviewState.savedAs', { version: saved.version });
      },
    });
  };
  // Sends only the instruction, trimmed, and not the draft. On success the editor returns to the
  // view with the revised skill. The failure gets its own wording through reviseFailureText, which
  // the other two actions don't pass.
  const revise = () =>
    void act({
      action: 'revising',
      send: (client) => reviseSkill(client, skill.id, instruction.trim()),
      done(revised) {
        show('view', revised);
        return t('skills.skillReviewState.updatedAs', { version: revised.version });
      },
      failureText: reviseFailureText,
    });
  // Offered only outside editing and for a skill whose status is DRAFT, so there's no draft to
  // reset and done merely returns the notice.
  const approve = () =>
    void act({
      action: 'approving',
      send: (client) => approveSkill(client, skill.id),
      done: () => t('skills.skillReviewState.skillApproved'),
    });

  return (
    <>
      <Modal.Body>
        <div className="flex flex-col gap-5 text-foreground">
          <SkillSummary skill={skill} />
          {isEditing && (
            <TextField
              value={instruction}
              onChange={setInstruction}
              isReadOnly={busy !== null}
              autoFocus
              // Below a dozen steps, nobody would see where the focus is.
              ref={showWhole}
              fullWidth
            >
              <Label>{t('skills.skillReviewBody.whatShouldChange')}</Label>
              <TextArea
                rows={3}
                className="resize-none"
                placeholder={t('skills.skillReviewBody.eGUseFirefoxInstead')}
              />
              <Description>{t('skills.skillReviewBody.sayItInYourOwn')}</Description>
              {instruction.trim() && <FailureLine text={instructionProblem} />}
            </TextField>
          )}
          <SkillDeveloperView
            skill={skill}
            draft={isEditing ? draft : null}
            onDraftChange={setDraft}
            busy={busy}
            onSave={save}
          />
        </div>
      </Modal.Body>
      {/* Always there, so that a screen reader hears what appears in it. */}
      <div role="status">
        {notice && (
          <p className="mt-3 flex items-center gap-2 text-sm text-success">
            <Check aria-hidden className="size-4 shrink-0" />
            {notice}
          </p>
        )}
      </div>
      <FailureLine text={failure} />
      <Modal.Footer className="mt-5">
        {isEditing ? (
          <>
            <Button variant="tertiary" isDisabled={busy !== null} onPress={() => turnTo('view')}>
              {t('skills.skillReviewBody.cancel')}
            </Button>
            <Button isDisabled={busy !== null || instructionProblem !== null} onPress={revise}>
              {t(
                busy === 'revising'
                  ? 'skills.skillReviewBody.updating'
                  : 'skills.skillReviewBody.updateWithAi',
              )}
            </Button>
          </>
        ) : (
          <>
            <Button variant="secondary" isDisabled={busy !== null} onPress={() => turnTo('edit')}>
              {t('skills.skillReviewBody.edit')}
            </Button>
            {skill.status === 'DRAFT' && (
              <Button isDisabled={busy !== null} onPress={approve}>
                {t(
                  busy === 'approving'
                    ? 'skills.skillReviewBody.approving'
                    : 'skills.skillReviewBody.approveSkill',
                )}
              </Button>
            )}
          </>
        )}
      </Modal.Footer>
    </>
  );
}

/**
 * Defined outside the component so that the ref stays the same function. React calls a new ref
 * function after each render, so an inline one would scroll again with every typed letter. React
 * may pass null when the field goes away; 'nearest' doesn't scroll if the field is already in full
 * view.
 */
const showWhole = (field: HTMLElement | null) => field?.scrollIntoView({ block: 'nearest' });

/**
 * The texts of a skill may be in another language than the page, so dir="auto" lets each take its
 * direction from its own letters. It sits on an inner span and not on the list item, which leaves
 * the step numbers on the page's side. An empty description, list of steps or list of parameters
 * is replaced by a sentence that says so.
 */
function SkillSummary({ skill: { description, steps, paramsSchema } }: { skill: Skill }) {
  const t = useT();
  const params = skillParamRows(paramsSchema);
  return (
    <>
      <Section title={t('skills.skillReviewBody.description')}>
        <span dir="auto" className="block text-sm whitespace-pre-wrap text-muted">
          {description || t('skills.skillReviewBody.noDescription')}
        </span>
      </Section>
      <Section title={t('skills.skillReviewBody.steps')}>
        {steps.length === 0 ? (
          <p className="text-sm text-muted">{t('skills.skillReviewBody.noStepSummaryForThis')}</p>
        ) : (
          <ol className="flex list-decimal flex-col gap-1.5 ps-5 text-sm marker:text-muted">
            {steps.map((step, index) => (
              // A step may occur twice.
              <li key={index} className="ps-1 wrap-break-word">
                <span dir="auto" className="block">
                  {step}
                </span>
              </li>
            ))}
          </ol>
        )}
      </Section>
      <Section title={t('skills.skillReviewBody.parameters')}>
        {params.length === 0 ? (
          <p className="text-sm text-muted">{t('skills.skillReviewBody.noParameters')}</p>
        ) : (
          <ul className="flex flex-col gap-2 text-sm">
            {params.map(({ name, type, description: meaning, isRequired }) => (
              <li key={name}>
                <span className="flex flex-wrap items-baseline gap-x-2">
                  <code className="break-all">{name}</code>
                  {type && <span className="text-xs text-muted">{type}</span>}
                  {!isRequired && (
                    <span className="text-xs text-muted">
                      {t('skills.skillReviewBody.optional')}
                    </span>
                  )}
                </span>
                {meaning && (
                  <span dir="auto" className="block text-muted">
                    {meaning}
                  </span>
                )}
              </li>
            ))}
          </ul>
        )}
      </Section>
    </>
  );
}

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="flex flex-col gap-1.5">
    <h3 className="text-sm font-medium">{title}</h3>
    {children}
  </section>
);
