// Who controls the screen of a bot's computer: the bot or a person.
import { CuidSchema, EpochMsSchema } from './primitives';
import { z } from './zod';

export const SeatControlModeSchema = z.enum(['agent', 'draining', 'human']);
export type SeatControlMode = z.infer<typeof SeatControlModeSchema>;

/** Numbers the periods of control, so that a late request cannot touch the next one. */
export const SeatControlEpochSchema = z.int().nonnegative();

/** "self" is the client that receives the state. */
export const SeatControlHolderSchema = z.enum(['self', 'other']);
export type SeatControlHolder = z.infer<typeof SeatControlHolderSchema>;

export const SeatControlActionSchema = z.enum(['take', 'renew', 'release']);
export type SeatControlAction = z.infer<typeof SeatControlActionSchema>;

export const ScreenControlPayloadSchema = z.discriminatedUnion('action', [
  z.object({
    action: z.literal('take'),
    botId: CuidSchema,
    epoch: SeatControlEpochSchema.optional(),
  }),
  z.object({ action: z.literal('renew'), botId: CuidSchema, epoch: SeatControlEpochSchema }),
  z.object({ action: z.literal('release'), botId: CuidSchema, epoch: SeatControlEpochSchema }),
]);
export type ScreenControlPayload = z.infer<typeof ScreenControlPayloadSchema>;

const SeatSchema = z.object({
  botId: CuidSchema,
  epoch: SeatControlEpochSchema,
  observationRequired: z.boolean(),
});

export const ScreenControlStatePayloadSchema = z.discriminatedUnion('mode', [
  SeatSchema.extend({ mode: z.literal('agent'), holder: z.null() }),
  /** The bot finishes its step, by the deadline at the latest. */
  SeatSchema.extend({
    mode: z.literal('draining'),
    holder: SeatControlHolderSchema,
    drainDeadline: EpochMsSchema,
  }),
  /** The bot's screen actions are paused until the lease expires. */
  SeatSchema.extend({
    mode: z.literal('human'),
    holder: SeatControlHolderSchema,
    leaseExpiresAt: EpochMsSchema,
  }),
]);
export type ScreenControlStatePayload = z.infer<typeof ScreenControlStatePayloadSchema>;

export const SeatControlRefusalCodeSchema = z.enum([
  'HUMAN_IN_CONTROL',
  'OBSERVATION_REQUIRED',
  'DRAIN_TIMEOUT',
  'NOT_CONTROLLER',
  'STALE_EPOCH',
  'STALE_REFERENCE',
  'IDENTITY_IN_USE',
  'SEAT_UNAVAILABLE',
]);
export type SeatControlRefusalCode = z.infer<typeof SeatControlRefusalCodeSchema>;
