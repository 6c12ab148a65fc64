/*
 * Offers ready-made templates and installs them as bots, with a group around them if the template
 * is a crew. An installation is remembered by the key of its request, so a repeat gets the same
 * answer and creates nothing. Reading a template also lists its installations and the plugins of
 * the state.
 */
import type { Template, TemplateInstallation } from '@tovrane/shared/templates';
import { newBot } from '../crew/newBot';
import { serve } from '../http/endpoint';
import { conflict, notFound } from '../http/refusal';
import { TEMPLATES } from '../library/templates';
import { newId } from '../state/newId';
import type { Area, Services } from './area';
import { newGroup } from '../crew/newGroup';

/**
 * Members are left out of what is stored, since bots can change or go; they are looked up from
 * botIds at each read.
 */
type Installed = Omit<TemplateInstallation, 'members'> & { templateId: string; revision: string };

export function templates({ state, crew }: Services): Area {
  /** By the key of the request, so that a repeated one adds nobody twice. */
  const installations = new Map<string, Installed>();

  // flatMap with an empty list drops bots that are gone: of two botIds with one bot removed, a
  // single member is shown. A plugin's access is cut down to its mode.
  const endpoints = [
    serve('GET /templates', () => [...TEMPLATES]),
    serve('GET /templates/:id', ({ parameters: { id } }) => ({
      ...templateOf(id),
      connections: state.plugins.all.map(({ access, ...plugin }) => ({
        ...plugin,
        accessMode: access.mode,
      })),
      installations: [...installations.values()]
        .filter(({ templateId }) => templateId === id)
        .map((installation) => ({
          ...installation,
          members: installation.botIds.flatMap((botId) => state.bots.find(botId) ?? []),
        })),
    })),
    serve('POST /template-installations', ({ body }) => {
      const { id: templateId, revision, kind, title, bots } = templateOf(body.templateId);
      // The revision is compared before the key is looked up, so even a repeat must name the
      // current revision.
      if (body.revision !== revision) throw conflict('The template has changed since.');
      const earlier = installations.get(body.idempotencyKey);
      if (earlier) return earlier;

      const brief = [body.goal, body.context].filter(Boolean).join('\n\n');
      // Only a crew gets a group. It is made and added ahead of the bots, because each of them is
      // created with its id.
      const group = kind === 'crew' ? newGroup(state, { name: title, instructions: brief }) : null;
      if (group) state.groups.add(group);
      const installation = {
        id: newId('installation'),
        templateId,
        revision,
        groupId: group?.id ?? null,
        botIds: bots.map(({ name, role, systemPrompt, avatarColor, avatarShape }) => {
          const profile = { name, role, systemPrompt, avatarColor, avatarShape };
          // crew.welcome hands back the bot, and only its id is kept in the installation.
          return crew.welcome(newBot(state, { ...profile, groupId: group?.id ?? null })).id;
        }),
        createdAt: new Date(),
      };
      // Stored last, when all the bots are there. Nothing above awaits, so two requests with the
      // same key cannot overlap.
      installations.set(body.idempotencyKey, installation);
      return installation;
    }),
  ];
  return { endpoints };
}

/**
 * Throws on an unknown id, so callers can take fields from the result straight away.
 */
function templateOf(id: string): Template {
  const template = TEMPLATES.find((candidate) => candidate.id === id);
  if (!template) throw notFound('template');
  return template;
}
