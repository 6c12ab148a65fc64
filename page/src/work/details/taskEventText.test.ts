/*
 * Checks what an entry in a task's history says, what it quotes and which bot's conversation holds
 * its message. The first table runs its events through `taskEventText` and `taskEventQuote`, the
 * second through `taskEventMessageBot`. Both build on `event`, which makes an event by the person,
 * without a message, unless a case says otherwise.
 */
import type { TaskEvent } from '@tovrane/shared/work';
import { expect, test } from 'vitest';
import { translate } from '../../text/translation';
import { taskEventMessageBot, taskEventQuote, taskEventText } from './taskEventText';

/**
 * Goes through the union type by type, so that a type fits only its own payload. One `Pick` over
 * the whole union would let a `NOTE` carry the payload of an `EDITED`.
 */
type Happening = {
  [Type in TaskEvent['type']]: Pick<Extract<TaskEvent, { type: Type }>, 'type' | 'payload'>;
}[TaskEvent['type']];

const event = (happening: Happening, cause: Partial<TaskEvent> = {}) =>
  ({ actor: 'USER', actorBotId: null, messageId: null, ...happening, ...cause }) as TaskEvent;

const ada = { botId: 'ada', botName: 'Ada' };

// A row without a third entry expects no quote: `quote` is then undefined.
test.each<[Happening, string, string?]>([
  [
    { type: 'EDITED', payload: { fields: ['title', 'brief', 'dueOn'] } },
    'changed the title, the brief and the due date',
  ],
  [{ type: 'EDITED', payload: { fields: ['constructor'] } }, 'changed constructor'],
  [{ type: 'UNASSIGNED', payload: ada }, 'unassigned Ada'],
  [{ type: 'UNASSIGNED', payload: { ...ada, reason: 'BOT_DELETED' } }, 'deleted Ada, its assignee'],
  [
    { type: 'STATUS_CHANGED', payload: { from: 'TODO', to: 'BLOCKED', blockedReason: 'No key' } },
    'moved it to Blocked',
    'No key',
  ],
  [{ type: 'STATUS_CHANGED', payload: { from: 'TODO', to: 'IN_REVIEW' } }, 'moved it to Review'],
  [{ type: 'NOTE', payload: { text: 'Ask\nMina' } }, 'added a note', 'Ask\nMina'],
])('%j reads “%s”', (happening, text, quote) => {
  expect(taskEventText(event(happening), translate)).toBe(text);
  expect(taskEventQuote(event(happening))).toBe(quote);
});

const STARTED: Happening = { type: 'STARTED', payload: {} };
const EDITED: Happening = { type: 'EDITED', payload: { fields: ['title'] } };

// The columns are the case, the event, the task's present assignee and the bot expected. In the
// first row the assignee (iris) differs from the actor (ada), so taking the assignee for a bot's
// own event would fail.
test.each<[string, TaskEvent, string | null, string | null]>([
  [
    'a bot’s own',
    event(EDITED, { actor: 'BOT', actorBotId: 'ada', messageId: 'm' }),
    'iris',
    'ada',
  ],
  ['a start by the person', event(STARTED, { messageId: 'm' }), 'iris', 'iris'],
  ['a start of what is nobody’s now', event(STARTED, { messageId: 'm' }), null, null],
  ['an edit by the person', event(EDITED, { messageId: 'm' }), 'iris', null],
  ['a start without a message', event(STARTED), 'iris', null],
])('where the message of %s is found', (_what, happened, assigneeBotId, botId) => {
  expect(taskEventMessageBot(happened, { assigneeBotId })).toBe(botId);
});
