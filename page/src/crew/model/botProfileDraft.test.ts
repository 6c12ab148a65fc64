import { expect, test } from 'vitest';
import { translate } from '../../text/translation';
import {
  botDraftChanged,
  botProfilePatch,
  createBotBody,
  validateBotProfile,
  type BotProfileDraft,
} from './botProfileDraft';

const saved: BotProfileDraft = {
  name: 'Ada',
  role: 'Research',
  systemPrompt: 'Read twice.',
  avatarColor: '#4c6ef5',
  avatarShape: 'egg',
};

test.each<[Partial<BotProfileDraft>, string | null]>([
  [{ name: '  ', role: '' }, 'Name is required.'],
  [{ name: ` ${'n'.repeat(64)} ` }, null],
  [{ name: 'n'.repeat(65), role: '' }, 'Name is limited to 64 characters.'],
  [{ role: ' ' }, 'Label is required.'],
  [{ role: 'r'.repeat(129) }, 'Label is limited to 128 characters.'],
  [{ avatarColor: '#4C6EF5' }, null],
  [{ avatarColor: '#4c6ef' }, 'Pick an avatar colour.'],
  [{ avatarColor: '4c6ef5' }, 'Pick an avatar colour.'],
])('a profile with %o has the first problem %s', (fields, problem) => {
  expect(validateBotProfile({ ...saved, ...fields }, translate)).toBe(problem);
});

test.each<[Partial<BotProfileDraft>, object]>([
  [{ name: 'Ada ' }, {}],
  [{ role: ' Editor ' }, { role: 'Editor' }],
  [{ systemPrompt: 'Read twice. ' }, { systemPrompt: 'Read twice. ' }],
  [
    { avatarColor: '#e8590c', avatarShape: 'bulb' },
    { avatarColor: '#e8590c', avatarShape: 'bulb' },
  ],
])('editing %o sends %o', (fields, patch) => {
  const draft = { ...saved, ...fields };
  expect(botProfilePatch(draft, saved)).toEqual(patch);
  expect(botDraftChanged(draft, saved)).toBe(Object.keys(patch).length > 0);
});

test('a shape that was never chosen is not sent', () => {
  const draft = { ...saved, name: ' Ada ', avatarShape: null };
  expect(botProfilePatch(draft, saved)).toEqual({});
  expect(createBotBody(draft)).toEqual({
    name: 'Ada',
    role: 'Research',
    systemPrompt: 'Read twice.',
    avatarColor: '#4c6ef5',
  });
});
