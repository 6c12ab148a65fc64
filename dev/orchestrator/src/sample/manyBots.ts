import type { Services } from '../areas/area';
import { newBot } from '../crew/newBot';

const ROLES = ['Researcher', 'Engineer', 'Designer', 'Translator of patents and standards'];

/** A crew far larger than anyone's, to see what it does to the client. */
export function addManyBots({ state, crew }: Services, count: number) {
  for (let number = 1; number <= count; number += 1) {
    const bot = crew.welcome(
      newBot(state, {
        id: `bot-${number}`,
        kind: number === 1 ? 'MAIN' : 'STANDARD',
        name: `Bot ${number}`,
        role: ROLES[number % ROLES.length] ?? 'Helper',
      }),
    );
    crew.post(bot.id, { content: `Ready when you are. I am number ${number} of ${count}.` });
  }
}
