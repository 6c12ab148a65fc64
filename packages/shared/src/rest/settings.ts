// The account's settings, as they are read and changed.
import { isKnownTimezone, LocaleSchema } from '../locale';
import { CuidSchema, TimezoneSchema } from '../primitives';
import { UserSettingsSchema } from '../providers';
import { updateBody } from '../update-body';
import { z } from '../zod';

export const UserSettingsResponseSchema = z.object({ settings: UserSettingsSchema });
export type UserSettingsResponse = z.infer<typeof UserSettingsResponseSchema>;

export const KnownTimezoneSchema = TimezoneSchema.refine(isKnownTimezone, {
  error: 'unknown timezone',
});

export const UpdateUserSettingsBodySchema = updateBody({
  /** What the model "default" stands for. */
  defaultModelId: CuidSchema.nullable(),
  /** Null lets each bot code with its own model. */
  codingModelId: CuidSchema.nullable(),
  language: LocaleSchema.nullable(),
  timezone: KnownTimezoneSchema.nullable(),
  /** The device's own, as the page finds them. */
  systemLanguage: LocaleSchema.nullable(),
  systemTimezone: KnownTimezoneSchema.nullable(),
});
export type UpdateUserSettingsBody = z.input<typeof UpdateUserSettingsBodySchema>;
