/*
 * Welcomes a new account and carries its first exchange. The bootstrap creates the main bot if
 * there is none and greets the person, and a later PATCH either plays out the chosen reply as chat
 * messages or changes the onboarding record.
 */
import type { WelcomeReply } from '@tovrane/shared/rest';
import { DEFAULT_LOCALE, type Locale } from '@tovrane/shared/locale';
import { welcomeCopyFor } from '@tovrane/shared/welcome';
import { newBot } from '../crew/newBot';
import { serve } from '../http/endpoint';
import type { Area, Services } from './area';

export function onboarding({ state, crew }: Services): Area {
  // Set by the bootstrap and used for later replies, so both speak the same language. A bootstrap
  // without a language keeps the last one.
  let locale: Locale = DEFAULT_LOCALE;

  function welcomeMainBot() {
    const copy = welcomeCopyFor(locale);
    const bot = crew.welcome(
      newBot(state, {
        kind: 'MAIN',
        name: 'Tovrane',
        role: copy.assistantRole,
        avatarShape: 'cloud',
        sortOrder: 0,
      }),
    );
    const [firstName] = state.person.name.split(' ');
    crew.post(bot.id, { content: copy.greeting(firstName).join('\n\n') });
    return bot;
  }

  function reply(choice: WelcomeReply) {
    const bot = mainBot();
    // Before the bootstrap there is no bot to talk to, so the reply is dropped and the record
    // stays as it was.
    if (!bot) return;
    const copy = welcomeCopyFor(locale);
    crew.post(bot.id, { author: 'USER', content: copy.replies[choice] });
    if (choice === 'TASK') {
      crew.post(bot.id, { content: copy.taskQuestion });
      update({ welcomeSeen: true, discovery: 'LEARNING' });
    } else {
      crew.post(bot.id, { content: copy.guide });
      crew.post(bot.id, { content: copy.afterGuide });
    }
  }

  const mainBot = () => state.bots.all.find(({ kind }) => kind === 'MAIN');

  function update(changes: Partial<typeof state.onboarding>) {
    state.onboarding = { ...state.onboarding, ...changes, updatedAt: new Date() };
  }

  const endpoints = [
    serve('POST /onboarding/bootstrap', ({ body }) => {
      locale = body.language ?? locale;
      const existing = mainBot();
      // Repeating the bootstrap returns the same bot and posts no second greeting.
      const bot = existing ?? welcomeMainBot();
      return { bot, onboarding: state.onboarding, isNewAccount: !existing };
    }),
    serve('PATCH /onboarding', ({ body }) => {
      // A reply takes precedence: other fields sent with it are not applied.
      if (body.reply) reply(body.reply);
      else update(body);
      return state.onboarding;
    }),
  ];
  return { endpoints };
}
