// How far a person has come with their crew.
import { LocaleSchema } from '../locale';
import { BotSchema } from '../models';
import { CuidSchema, DateTimeSchema } from '../primitives';
import { z } from '../zod';

export const OnboardingDiscoverySchema = z.enum(['NEW', 'LEARNING', 'SKIPPED', 'COMPLETE']);
export type OnboardingDiscovery = z.infer<typeof OnboardingDiscoverySchema>;

export const OnboardingStateSchema = z.object({
  userId: CuidSchema,
  welcomeSeen: z.boolean(),
  discovery: OnboardingDiscoverySchema,
  createdAt: DateTimeSchema,
  updatedAt: DateTimeSchema,
});
export type OnboardingState = z.infer<typeof OnboardingStateSchema>;

/** The answers to the welcome that the orchestrator acts on. */
export const WelcomeReplySchema = z.enum(['TASK', 'TOUR']);
export type WelcomeReply = z.infer<typeof WelcomeReplySchema>;

/**
 * Every field is optional, but a reply has to come alone: { reply: 'TASK', welcomeSeen: true } is
 * refused with the issue set on `reply`, while { welcomeSeen: true, discovery: 'SKIPPED' } passes.
 * An empty body passes too, since an undefined reply satisfies the check at once. Strict, so an
 * unknown key is refused and not dropped.
 */
export const UpdateOnboardingBodySchema = z
  .strictObject({
    welcomeSeen: z.boolean().optional(),
    discovery: OnboardingDiscoverySchema.optional(),
    reply: WelcomeReplySchema.optional(),
  })
  .refine(
    ({ reply, welcomeSeen, discovery }) =>
      reply === undefined || (welcomeSeen === undefined && discovery === undefined),
    { error: 'A reply is an update of its own.', path: ['reply'] },
  );
export type UpdateOnboardingBody = z.input<typeof UpdateOnboardingBodySchema>;

/**
 * An empty object is enough, as the language may be left out. Being strict, it refuses a misspelt
 * key that would otherwise vanish and look like a missing language.
 */
export const OnboardingBootstrapBodySchema = z.strictObject({ language: LocaleSchema.optional() });
export type OnboardingBootstrapBody = z.input<typeof OnboardingBootstrapBodySchema>;

export const OnboardingBootstrapSchema = z.object({
  /** The person's main bot. */
  bot: BotSchema,
  onboarding: OnboardingStateSchema,
  isNewAccount: z.boolean(),
});
export type OnboardingBootstrap = z.infer<typeof OnboardingBootstrapSchema>;
