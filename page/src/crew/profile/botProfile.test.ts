import { BotSchema, type Bot } from '@tovrane/shared/models';
import { expect, test } from 'vitest';
import { changesOf, profileChanged, profilePatch, savedProfile, withChanges } from './botProfile';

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

test('what another window saves shows, except in the fields that were changed here', () => {
  const before = savedProfile(ada);
  const draft = { ...before.draft, systemPrompt: 'Counts twice.' };
  const changes = changesOf({ ...before, draft }, before);
  const saved = savedProfile({
    ...ada,
    role: 'Accountant',
    systemPrompt: 'Counts.',
    voiceId: null,
  });
  const profile = withChanges(saved, changes);
  expect(profile).toMatchObject({
    draft: { role: 'Accountant', systemPrompt: 'Counts twice.' },
    voiceId: null,
  });
  expect(profilePatch(profile, saved)).toEqual({ systemPrompt: 'Counts twice.' });
});
