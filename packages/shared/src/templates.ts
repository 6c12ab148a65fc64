// Ready-made crews and single bots, which a person or a bot can install.
import { AvatarShapeSchema } from './models';
import { CuidSchema, DateTimeSchema, HexColorSchema } from './primitives';
import { z } from './zod';

export const TemplateBotSchema = z.object({
  /** Unique within its template. */
  key: z.string().min(1),
  name: z.string().min(1).max(64),
  role: z.string().min(1).max(128),
  /** The one line that a person reads in a list. */
  summary: z.string(),
  systemPrompt: z.string(),
  avatarColor: HexColorSchema,
  avatarShape: AvatarShapeSchema,
  toolSlugs: z.array(z.string()),
});
export type TemplateBot = z.infer<typeof TemplateBotSchema>;

/** A plugin connection of the person who asks. */
const TemplateConnectionSchema = z.object({
  id: CuidSchema,
  slug: z.string(),
  name: z.string(),
  status: z.string(),
  accessMode: z.string(),
});
export type TemplateConnection = z.infer<typeof TemplateConnectionSchema>;

/** An earlier installation, with those of its bots that still exist. */
const TemplateInstallationSchema = z.object({
  id: CuidSchema,
  groupId: CuidSchema.nullable(),
  botIds: z.array(CuidSchema),
  createdAt: DateTimeSchema,
  members: z.array(z.object({ id: CuidSchema, name: z.string(), role: z.string() })),
});
export type TemplateInstallation = z.infer<typeof TemplateInstallationSchema>;

export const TemplateSchema = z.object({
  id: z.string().min(1),
  /** An installation names the revision that the person saw. */
  revision: z.string().min(1),
  kind: z.enum(['crew', 'bot']),
  title: z.string(),
  category: z.string(),
  summary: z.string(),
  /** What the template achieves. */
  outcomes: z.array(z.string()),
  /** What the person brings to it. */
  inputs: z.array(z.string()),
  /** Nobody has done this work yet: label them as illustrations wherever they are shown. */
  examples: z.array(z.object({ title: z.string(), content: z.string() })),
  tools: z.array(z.object({ slug: z.string(), label: z.string(), required: z.boolean() })),
  bots: z.array(TemplateBotSchema).min(1),
  /** In which order the crew's bots usually pass the work on. */
  handoff: z.array(z.string()),
  starterTask: z.string(),
  routineSuggestion: z.string(),
  /** The names of the crews that include this same specialist. */
  memberOf: z.array(z.string()).default([]),
  /** Filled, like the installations, only when one template is read by itself. */
  connections: z.array(TemplateConnectionSchema).default([]),
  installations: z.array(TemplateInstallationSchema).default([]),
});
export type Template = z.infer<typeof TemplateSchema>;

export const TemplateListSchema = z.array(TemplateSchema);

export const TemplateInstallBodySchema = z.strictObject({
  templateId: z.string().min(1),
  revision: z.string().min(1),
  /** Retries carry the same key; a second copy that the person wants carries a new one. */
  idempotencyKey: z.string().min(8).max(160),
  goal: z.string().max(1000).default(''),
  context: z.string().max(4000).default(''),
  /** The plugin connections that the new bots may use. */
  serverIds: z.array(CuidSchema).max(100).default([]),
});
export type TemplateInstallBody = z.input<typeof TemplateInstallBodySchema>;

export const TemplateInstallResponseSchema = z.object({
  id: CuidSchema,
  templateId: z.string(),
  revision: z.string(),
  /** The group made for the new bots, if any. */
  groupId: CuidSchema.nullable(),
  botIds: z.array(CuidSchema).min(1),
  createdAt: DateTimeSchema,
});
export type TemplateInstallResponse = z.infer<typeof TemplateInstallResponseSchema>;

/** Whether every word typed into the template browser occurs in what a template says of itself. */
export function templateMatchesQuery(template: Template, query: string): boolean {
  const words = query
    .toLowerCase()
    .split(/\s+/)
    .filter((word) => word !== '');
  if (words.length === 0) return true;
  const text = [
    template.title,
    template.summary,
    template.category,
    ...template.outcomes,
    ...template.bots.flatMap((bot) => [bot.name, bot.role, bot.summary]),
    ...template.tools.map((tool) => tool.label),
  ]
    .join(' ')
    .toLowerCase();
  return words.every((word) => text.includes(word));
}
