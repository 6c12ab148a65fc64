import type { Skill } from '@tovrane/shared/models';
import { REVISE_SKILL_INSTRUCTION_MAX_LENGTH, type UpdateSkillBody } from '@tovrane/shared/rest';
import type { ApiFailure, ApiFailureCode } from '../api/apiFailure';
import { changedFields, hasFields } from '../store/formFields';
import type { Translate } from '../text/createTranslation';
import type { MessageKey } from '../text/messages';

/** What a person edits by hand. */
export interface SkillDraft {
  description: string;
  script: string;
}

export const skillDraftOf = ({ description, script }: SkillDraft): SkillDraft => ({
  description,
  script,
});

/** Null when nothing was changed. */
export function skillPatch(draft: SkillDraft, skill: SkillDraft): UpdateSkillBody | null {
  const patch = changedFields(draft, skill);
  return hasFields(patch) ? patch : null;
}

export const skillScriptProblem = ({ script }: SkillDraft, t: Translate): string | null =>
  script.trim() ? null : t('skills.skillReviewState.theScriptCannotBeEmpty');

export function revisionInstructionProblem(instruction: string, t: Translate): string | null {
  const { length } = instruction.trim();
  if (length === 0) return t('skills.skillReviewState.sayWhatShouldChange');
  return length > REVISE_SKILL_INSTRUCTION_MAX_LENGTH
    ? t('skills.skillReviewState.keepTheChangeUnder', {
        count: REVISE_SKILL_INSTRUCTION_MAX_LENGTH,
      })
    : null;
}

interface SkillParam {
  name: string;
  type: string | null;
  description: string | null;
  isRequired: boolean;
}

/** What a skill has to be told, as far as its schema can be read: a model wrote it. */
export function skillParamRows(schema: unknown): SkillParam[] {
  const { properties, required } = fieldsOf(schema);
  if (Array.isArray(properties)) return [];
  return Object.entries(fieldsOf(properties)).map(([name, property]) => {
    const { type, description } = fieldsOf(property);
    return {
      name,
      type: typeof type === 'string' ? type : null,
      description: typeof description === 'string' ? description : null,
      isRequired: Array.isArray(required) && required.includes(name),
    };
  });
}

const fieldsOf = (value: unknown): Record<string, unknown> =>
  typeof value === 'object' && value !== null ? { ...value } : {};

interface StatusLook {
  labelKey: MessageKey;
  noteKey: MessageKey;
  tone: 'warning' | 'success' | 'default';
}

export const SKILL_STATUS: Record<Skill['status'], StatusLook> = {
  DRAFT: {
    labelKey: 'skills.skillReviewState.draft',
    noteKey: 'skills.skillReviewState.draftCannotRun',
    tone: 'warning',
  },
  APPROVED: {
    labelKey: 'skills.skillReviewState.approved',
    noteKey: 'skills.skillReviewState.approvedCanRun',
    tone: 'success',
  },
  ARCHIVED: {
    labelKey: 'skills.skillReviewState.archived',
    noteKey: 'skills.skillReviewState.archivedCannotRun',
    tone: 'default',
  },
};

const FAILURES: Partial<Record<ApiFailureCode, MessageKey>> = {
  CONFIGURATION: 'skills.skillReviewState.thisAppIsNotConnected',
  NETWORK: 'skills.skillReviewState.theServerCouldNotBe',
  UNAUTHORIZED: 'skills.skillReviewState.yourSessionHasEndedSign',
  NOT_FOUND: 'skills.skillReviewState.thisSkillNoLongerExists',
  CONFLICT: 'skills.skillReviewState.theSkillChangedOnThe',
  INVALID_REQUEST: 'skills.skillReviewState.someOfTheseValuesWere',
  CONTRACT: 'skills.skillReviewState.theServerSentAnAnswer',
};

export function skillFailureText({ code, message }: ApiFailure, t: Translate): string {
  const key = FAILURES[code];
  return key ? t(key) : message;
}

/** The compiler refuses what it can't carry out like any wrong value. */
export const reviseFailureText = (failure: ApiFailure, t: Translate): string =>
  failure.code === 'INVALID_REQUEST' || failure.code === 'UNKNOWN'
    ? t('skills.skillReviewState.theCompilerCouldNotApply')
    : skillFailureText(failure, t);
