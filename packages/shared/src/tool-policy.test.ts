/*
 * Checks the cross-field rules of an approval binding and the strictness of an answer. Rows lay a
 * change over a binding that is valid by itself, so a refusal comes from the change.
 */
import { expect, test } from 'vitest';
import { ApprovalBindingSchema, ToolApprovalAnswerSchema } from './tool-policy';

const digest = 'a'.repeat(64);
const commit = {
  account: 'ada@example.com',
  destinations: ['bo@example.com'],
  contentRevision: digest,
};
/**
 * Generation 0 is valid, since the schema asks only for a nonnegative integer.
 */
const onLogin = { identity: 'company-mail', browserGeneration: 0 };
const binding = {
  toolName: 'mail__send',
  effect: 'unknown',
  scope: 'call',
  argsHash: digest,
  grantRevision: digest,
  resourceRevision: null,
  seat: null,
  commit: null,
};

test.each([{}, { effect: 'commit', commit }, { scope: 'identity-turn', seat: onLogin }])(
  'a call may be bound with %j',
  (change) => {
    expect(ApprovalBindingSchema.safeParse({ ...binding, ...change }).success).toBe(true);
  },
);

const commitMessage = 'a commit binding is present exactly when the effect is commit';
const scopeMessage = 'the identity window covers unknown seat actions on a named login only';

// Each row breaks one of the two refinements and satisfies the other. The last one has a seat, but
// its null identity is no named login.
test.each([
  [{ effect: 'commit' }, 'commit', commitMessage],
  [{ effect: 'read', commit }, 'commit', commitMessage],
  [{ scope: 'identity-turn', seat: onLogin, effect: 'draft' }, 'scope', scopeMessage],
  [{ scope: 'identity-turn' }, 'scope', scopeMessage],
  [{ scope: 'identity-turn', seat: { ...onLogin, identity: null } }, 'scope', scopeMessage],
])('a binding with %j is refused at %s', (change, field, message) => {
  const { error } = ApprovalBindingSchema.safeParse({ ...binding, ...change });
  // toMatchObject also compares array length, so a second issue would fail the test.
  expect(error?.issues).toMatchObject([{ path: [field], message }]);
});

// The strict object refuses the whole answer instead of dropping the unknown key.
test('an answer with a field we do not know approves nothing', () => {
  expect(ToolApprovalAnswerSchema.safeParse({ approved: true }).success).toBe(true);
  expect(ToolApprovalAnswerSchema.safeParse({ approved: true, always: true }).success).toBe(false);
});
