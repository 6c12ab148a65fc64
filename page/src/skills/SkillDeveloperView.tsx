/*
 * Shows a skill's script and parameter schema inside a collapsible panel, and makes the
 * description and script editable when a draft is passed in. The panel holds no draft itself: each
 * edit goes up through onDraftChange and comes back as a new draft prop, and saving is left to
 * onSave. The schema is shown from the skill in both modes and can't be edited here.
 */
import { Button, Disclosure, Label, TextField } from '@heroui/react';
import type { Skill } from '@tovrane/shared/models';
import { FailureLine } from '../kit/FailureLine';
import { OnceOpened } from '../kit/OnceOpened';
import { TextArea } from '../kit/TextArea';
import { useT } from '../text/translation';
import { skillPatch, skillScriptProblem, type SkillDraft } from './skillReviewState';

interface SkillDeveloperViewProps {
  skill: Skill;
  /** Null while the skill is only read. */
  draft: SkillDraft | null;
  /**
   * Receives a whole draft, copied from the current one with a single field replaced, so the owner
   * can store it as it is.
   */
  onDraftChange(draft: SkillDraft): void;
  /**
   * The name of the running action, or null when none runs. Any name makes the fields read-only
   * and disables the button; only 'saving' changes the button's text as well.
   */
  busy: string | null;
  onSave(): void;
}

/** The source of a skill, for whoever wants to see it. */
export const SkillDeveloperView = (props: SkillDeveloperViewProps) => (
  <Disclosure className="rounded-xl border border-border">
    <Disclosure.Heading>
      <Disclosure.Trigger className="flex w-full items-center justify-between px-3 py-2.5 text-sm font-medium">
        {useT()('skills.skillReviewBody.developerView')}
        <Disclosure.Indicator />
      </Disclosure.Trigger>
    </Disclosure.Heading>
    <Disclosure.Content>
      <Disclosure.Body className="flex flex-col gap-4 px-3 pt-1 pb-3">
        <OnceOpened>
          <Source {...props} />
        </OnceOpened>
      </Disclosure.Body>
    </Disclosure.Content>
  </Disclosure>
);

function Source({ skill, draft, onDraftChange, busy, onSave }: SkillDeveloperViewProps) {
  const t = useT();
  // Null without a draft or when there's nothing to object to. A text appears below the script and
  // also blocks saving. The button is further disabled while skillPatch returns null for this
  // draft and skill, the same case in which the editor's save would send nothing.
  const scriptProblem = draft && skillScriptProblem(draft, t);
  return (
    <>
      {draft ? (
        <>
          <TextField
            value={draft.description}
            onChange={(description) => onDraftChange({ ...draft, description })}
            isReadOnly={busy !== null}
            fullWidth
          >
            <Label>{t('skills.skillReviewBody.description')}</Label>
            <TextArea rows={2} />
          </TextField>
          <div>
            <Caption>{t('skills.skillReviewBody.source')}</Caption>
            <TextField
              aria-label={t('skills.skillReviewBody.skillSource')}
              value={draft.script}
              onChange={(script) => onDraftChange({ ...draft, script })}
              isReadOnly={busy !== null}
              fullWidth
            >
              <TextArea rows={14} dir="ltr" spellCheck={false} className="font-mono text-xs" />
            </TextField>
            <FailureLine text={scriptProblem} />
          </div>
          <Button
            size="sm"
            variant="secondary"
            className="self-end"
            isDisabled={
              busy !== null || scriptProblem !== null || skillPatch(draft, skill) === null
            }
            onPress={onSave}
          >
            {t(
              busy === 'saving'
                ? 'skills.skillReviewBody.saving'
                : 'skills.skillReviewBody.saveChanges',
            )}
          </Button>
        </>
      ) : (
        <CodeBlock title={t('skills.skillReviewBody.source')} code={skill.script} />
      )}
      <CodeBlock
        title={t('skills.skillReviewBody.parametersJsonSchema')}
        code={JSON.stringify(skill.paramsSchema, null, 2)}
      />
    </>
  );
}

const Caption = ({ children }: { children: string }) => (
  <h4 className="mb-1.5 text-sm font-medium text-foreground">{children}</h4>
);

/**
 * Keeps code running from left to right even where the page's language runs the other way. The
 * height is capped, so a long script scrolls inside the block and doesn't stretch the dialog.
 */
const CodeBlock = ({ title, code }: { title: string; code: string }) => (
  <div>
    <Caption>{title}</Caption>
    <pre
      dir="ltr"
      // Scrolls, so it has to be reached by keyboard too.
      // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
      tabIndex={0}
      aria-label={title}
      className="max-h-64 overflow-auto rounded-lg bg-default p-3 font-mono text-xs text-foreground outline-focus focus-visible:outline-2"
    >
      {code}
    </pre>
  </div>
);
