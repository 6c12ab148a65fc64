import { BotSchema, type Bot } from '@tovrane/shared/models';
import { expect, test } from 'vitest';
import { afterSaving, profileChanged, profilePatch, savedProfile } from './botProfile';

const now = '2026-03-01T09:00:00.000Z';
const ada: Bot = BotSchema.parse({
  id: 'bot-ada',
  userId: 'robin',
  name: 'Ada',
  role: 'Bookkeeper',
  avatarColor: '#4c6ef5',
  avatarShape: null,
  avatarUrl: null,
  systemPrompt: '',
  modelId: 'model-finch',
  status: 'IDLE',
  sortOrder: 0,
  pinned: false,
  hiddenFromSidebar: false,
  autoReviewRules: [],
  voiceId: 'linden',
  sandboxId: null,
  createdAt: now,
  updatedAt: now,
});

test.each([
  [{ voiceId: null }, { voiceId: null }],
  [{ codingModelId: 'quill' }, { codingModelId: 'quill' }],
  [{ codingModelId: null }, {}],
])('choosing %o sends %o alone', (choice, patch) => {
  const saved = savedProfile(ada);
  const profile = { ...saved, ...choice };
  expect(profilePatch(profile, saved)).toEqual(patch);
  expect(profileChanged(profile, saved)).toBe(Object.keys(patch).length > 0);
});

test('what is typed while a profile is being saved outlives the answer', () => {
  const before = savedProfile(ada);
  const sent = { ...before, draft: { ...before.draft, name: 'Ada L. ', systemPrompt: 'First.' } };
  const typedOn = { ...sent, draft: { ...sent.draft, systemPrompt: 'First. Second.' } };
  const answered = savedProfile({ ...ada, name: 'Ada L.', systemPrompt: 'First.' });
  expect(afterSaving(typedOn, sent, answered).draft).toMatchObject({
    name: 'Ada L.',
    systemPrompt: 'First. Second.',
  });
});
