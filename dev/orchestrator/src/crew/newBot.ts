import type { Bot } from '@tovrane/shared/models';
import { newId } from '../state/newId';
import type { State } from '../state/state';

/** A bot of the person's, at the end of the crew. */
export function newBot(state: State, profile: Partial<Bot> & Pick<Bot, 'name' | 'role'>): Bot {
  return {
    ...identity(state),
    avatarColor: '#4c6ef5',
    avatarShape: null,
    avatarUrl: null,
    systemPrompt: '',
    modelId: 'default',
    codingModelId: null,
    hiddenFromSidebar: false,
    autoReviewRules: [],
    approvalMode: 'AUTO',
    voiceId: null,
    groupId: null,
    ...profile,
  };
}

export const copyOfBot = (state: State, bot: Bot): Bot => ({
  ...bot,
  ...identity(state),
  name: `${bot.name} copy`.slice(0, 64),
});

/** What no two bots share. */
function identity({ person, bots }: State) {
  const now = new Date();
  return {
    id: newId('bot'),
    kind: 'STANDARD',
    userId: person.id,
    status: 'IDLE',
    sortOrder: Math.max(0, ...bots.all.map((bot) => bot.sortOrder)) + 1,
    pinned: false,
    sandboxId: null,
    createdAt: now,
    updatedAt: now,
  } satisfies Partial<Bot>;
}
