// The crew of someone who makes an app for birdwatchers, and has a home to run too.
import type { Bot } from '@tovrane/shared/models';
import type { Services } from '../areas/area';
import { newBot } from '../crew/newBot';
import { newComputer } from '../crew/newComputer';
import { newGroup } from '../crew/newGroup';
import { newMessage } from '../crew/newMessage';
import { CONVERSATIONS } from './conversations';
import { addSampleEquipment } from './equipment';
import { addSampleWork } from './work';

type Profile = Partial<Bot> & Pick<Bot, 'id' | 'name' | 'role'>;

/**
 * Shared by GROUPS and BOTS, so that a bot's groupId cannot drift from the id of its group.
 */
const FIELDNOTE = 'group-fieldnote';
const HOME = 'group-home';

const GROUPS = [
  {
    id: FIELDNOTE,
    name: 'Fieldnote',
    instructions:
      'Fieldnote is an app for birdwatchers: quick notes outdoors, a tidy life list at home. Two people make it. Write plainly, and never promise dates to customers.',
  },
  { id: HOME, name: 'Home', instructions: 'Robin and Sam eat no meat. Sam is allergic to nuts.' },
];

/**
 * The position in this list becomes the bot's sortOrder, from 0 for bot-main to 8 for bot-iris.
 * The ids are also the keys of CONVERSATIONS and are written out in work.ts, equipment.ts and
 * files.ts.
 */
const BOTS: Profile[] = [
  {
    id: 'bot-main',
    kind: 'MAIN',
    name: 'Tovrane',
    role: 'Main assistant',
    avatarColor: '#4c6ef5',
    avatarShape: 'cloud',
  },
  {
    id: 'bot-ada',
    name: 'Ada',
    role: 'Bookkeeper',
    avatarColor: '#d6336c',
    avatarShape: 'polygon',
    pinned: true,
    systemPrompt: 'You keep the books of a small company. Every figure you name has a source.',
  },
  {
    id: 'bot-mira',
    name: 'Mira',
    role: 'Researcher',
    avatarColor: '#1098ad',
    avatarShape: 'bulb',
    groupId: FIELDNOTE,
    status: 'THINKING',
    systemPrompt: 'You find things out and say how sure you are.',
  },
  {
    id: 'bot-otto',
    name: 'Otto',
    role: 'Software engineer',
    avatarColor: '#2f9e44',
    avatarShape: 'square',
    groupId: FIELDNOTE,
    status: 'ACTING',
    systemPrompt: 'You fix what was asked, with a test, and leave the rest alone.',
  },
  {
    id: 'bot-juno',
    name: 'Juno',
    role: 'Product designer',
    avatarColor: '#ae3ec9',
    avatarShape: 'splat',
    groupId: FIELDNOTE,
    systemPrompt: 'You design for cold hands and bright sun.',
  },
  {
    id: 'bot-pax',
    name: 'Pax',
    role: 'Customer care',
    avatarColor: '#e8590c',
    avatarShape: 'shield',
    groupId: FIELDNOTE,
    status: 'AWAITING_APPROVAL',
    approvalMode: 'ASK',
    systemPrompt: 'You answer customers kindly, briefly and truthfully.',
  },
  {
    id: 'bot-wren',
    name: 'Wren',
    role: 'Travel planner',
    avatarColor: '#f03e3e',
    avatarShape: 'egg',
    groupId: HOME,
  },
  {
    id: 'bot-basil',
    name: 'Basil',
    role: 'Meals and groceries',
    avatarColor: '#2f9e44',
    avatarShape: 'circle',
    groupId: HOME,
  },
  {
    id: 'bot-iris',
    name: 'Iris',
    role: 'Writer and editor',
    avatarColor: '#1098ad',
    // Follows from the name, as for everyone who never chose one.
    avatarShape: null,
  },
];

/**
 * Bots whose computer is kept; the others get a sandboxId of null.
 */
const WITH_COMPUTER = ['bot-mira', 'bot-otto', 'bot-pax'];

/**
 * Builds the whole sample: groups, then each bot with its thread, then work and equipment, which
 * refer to these bots by id.
 */
export function addSampleCrew({ state, crew }: Services) {
  // Read once, so the gaps between messages are exactly those in CONVERSATIONS, however long the
  // loop takes.
  const now = new Date();
  const { groups, computers } = state;
  state.onboarding = { ...state.onboarding, welcomeSeen: true, discovery: 'COMPLETE' };

  for (const group of GROUPS) groups.add(newGroup(state, group));

  for (const [sortOrder, profile] of BOTS.entries()) {
    // A computer is made for each bot but added to the state only for those in WITH_COMPUTER.
    // Otto's is the one that is RUNNING, since no other profile has the status ACTING.
    const computer = newComputer(state, profile.status === 'ACTING' ? { state: 'RUNNING' } : {});
    const sandboxId = WITH_COMPUTER.includes(profile.id) ? computer.id : null;
    if (sandboxId) computers.add(computer);
    crew.welcome(newBot(state, { ...profile, sortOrder, sandboxId }));

    const thread = crew.threadOf(profile.id);
    // Covers two gaps: a bot without a conversation gets no lines, and a conversation without
    // `unread` counts as 0.
    const { unread = 0, lines } = CONVERSATIONS[profile.id] ?? { lines: [] };
    thread.unreadCount = unread;
    thread.messages = lines.map(([minutesAgo, speaker, content]) =>
      newMessage(thread, {
        ...(speaker === 'robin' ? { author: 'USER' } : { fromBotId: speaker }),
        content,
        createdAt: new Date(now.getTime() - minutesAgo * 60_000),
      }),
    );
  }
  addSampleWork(state);
  addSampleEquipment(state);
}
