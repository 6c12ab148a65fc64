// The history of a task.
import { CuidSchema, DateTimeSchema } from '../primitives';
import { z } from '../zod';
import { TaskStatusSchema } from './tasks';

/** Who caused an event. */
export const TaskActorSchema = z.enum(['USER', 'BOT']);
export type TaskActor = z.infer<typeof TaskActorSchema>;

export const TaskEventTypeSchema = z.enum([
  'CREATED',
  'EDITED',
  'ASSIGNED',
  'UNASSIGNED',
  'STARTED',
  'STATUS_CHANGED',
  'NOTE',
  'DELIVERABLE_LINKED',
]);
export type TaskEventType = z.infer<typeof TaskEventTypeSchema>;

export const NamedBotSchema = z.object({ botId: CuidSchema, botName: z.string() });
export type NamedBot = z.infer<typeof NamedBotSchema>;

function event<Type extends TaskEventType, Payload extends z.ZodRawShape>(
  type: Type,
  payload: Payload,
) {
  return z.object({
    id: CuidSchema,
    taskId: CuidSchema,
    userId: CuidSchema,
    actor: TaskActorSchema,
    /** Null for the person, and for a bot deleted since. */
    actorBotId: CuidSchema.nullable(),
    /** The actor's name at the time. */
    actorLabel: z.string(),
    /** The idempotency key of the start that the event belongs to. */
    startKey: z.string().nullable(),
    /** Where in the conversation it happened; null for a change made on the board. */
    messageId: CuidSchema.nullable(),
    createdAt: DateTimeSchema,
    type: z.literal(type),
    payload: z.object(payload),
  });
}

export const TaskEventSchema = z.discriminatedUnion('type', [
  event('CREATED', {}),
  /** The names of the changed fields, as the task spells them. */
  event('EDITED', { fields: z.array(z.string().min(1)).min(1) }),
  event('ASSIGNED', NamedBotSchema.shape),
  event('UNASSIGNED', { ...NamedBotSchema.shape, reason: z.literal('BOT_DELETED').optional() }),
  event('STARTED', {}),
  event('STATUS_CHANGED', {
    from: TaskStatusSchema,
    to: TaskStatusSchema,
    blockedReason: z.string().optional(),
  }),
  event('NOTE', { text: z.string().min(1) }),
  event('DELIVERABLE_LINKED', { deliverableId: CuidSchema, title: z.string() }),
]);
export type TaskEvent = z.infer<typeof TaskEventSchema>;
