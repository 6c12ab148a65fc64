// What the history of a task says.
import type { TaskCard, TaskEvent } from '@tovrane/shared/work';
import type { Translate } from '../../text/createTranslation';
import type { MessageKey } from '../../text/messages';
import { currentLocale } from '../../text/translation';
import { taskStatusLabel } from '../model/taskStatus';

/**
 * A field without an entry here appears in the history under its raw name.
 */
const TASK_FIELD_LABEL_KEYS: Partial<Record<string, MessageKey>> = {
  title: 'work.field.title',
  brief: 'work.field.brief',
  dueOn: 'work.field.dueOn',
  projectId: 'work.field.projectId',
  goalId: 'work.field.goalId',
};

function taskFieldLabel(field: string, t: Translate): string {
  // Any name may come, "constructor" too.
  const key = Object.hasOwn(TASK_FIELD_LABEL_KEYS, field) && TASK_FIELD_LABEL_KEYS[field];
  // For "constructor" there is no own entry, so `key` is false and the raw name is returned. A
  // plain lookup would find the inherited function and hand it to `t`.
  return key ? t(key) : field;
}

/** What the actor did; it follows their name. */
export function taskEventText(event: TaskEvent, t: Translate): string {
  // There is no default case: under strict null checks, a new event type does not compile until it
  // has its sentence here.
  switch (event.type) {
    case 'CREATED':
      return t('work.detailsState.createdIt');
    case 'EDITED': {
      const fields = event.payload.fields.map((field) => taskFieldLabel(field, t));
      return t('work.event.changed', { fields: formatConjunction(fields) });
    }
    case 'ASSIGNED':
      return t('work.event.assigned', { bot: event.payload.botName });
    case 'UNASSIGNED':
      return t(
        event.payload.reason === 'BOT_DELETED' ? 'work.event.botDeleted' : 'work.event.unassigned',
        { bot: event.payload.botName },
      );
    case 'STARTED':
      return t('work.detailsState.startedIt');
    case 'STATUS_CHANGED':
      return t('work.event.moved', { status: taskStatusLabel(event.payload.to, t) });
    case 'NOTE':
      return t('work.detailsState.addedANote');
    case 'DELIVERABLE_LINKED':
      return t('work.event.delivered', { title: event.payload.title });
  }
}

/** What somebody wrote along with it. */
export function taskEventQuote(event: TaskEvent): string | undefined {
  if (event.type === 'NOTE') return event.payload.text;
  // An empty or null reason becomes undefined, so "no quote" has a single form for callers.
  if (event.type === 'STATUS_CHANGED') return event.payload.blockedReason || undefined;
  return undefined;
}

/** In whose conversation the event's message stands. */
export function taskEventMessageBot(
  event: TaskEvent,
  task: Pick<TaskCard, 'assigneeBotId'>,
): string | null {
  if (event.messageId === null) return null;
  // The bot that acted counts, even if the task belongs to another by now: actor ada and assignee
  // iris give ada.
  if (event.actor === 'BOT') return event.actorBotId;
  // A person's start is looked for with the present assignee, which gives null once nobody has the
  // task. Other events by a person give null even when they carry a message id.
  return event.type === 'STARTED' ? task.assigneeBotId : null;
}

/**
 * Three labels become "the title, the brief and the due date"; one label stays as it is, and an
 * empty list gives an empty string.
 */
function formatConjunction(texts: readonly string[]): string {
  const locale = currentLocale();
  // The page writes English without a comma before the last "and".
  return new Intl.ListFormat(locale === 'en' ? 'en-GB' : locale, { type: 'conjunction' }).format(
    texts,
  );
}
