/*
 * Fills one bot's thread with numbered posts, ten minutes apart and the last one dated now, whose
 * text varies in length and Markdown with the number.
 */
import type { Orchestrator } from '../start';

/** A conversation of many months, to see what it does to the client. */
export function addManyMessages({ crew }: Orchestrator, botId: string, count: number) {
  for (let number = 1; number <= count; number += 1) {
    crew.post(botId, {
      author: number % 3 ? 'BOT' : 'USER',
      content: textOf(number),
      createdAt: new Date(Date.now() - (count - number) * 600_000),
    });
  }
}

function textOf(number: number): string {
  // Tested before the tables, so 200, a multiple of both 25 and 40, becomes code.
  if (number % 25 === 0)
    return `Code:\n\n\`\`\`ts\n${`const a${number} = f(1);\n`.repeat(12)}\`\`\``;
  if (number % 40 === 0) return `| a | b |\n| -- | -- |\n${`| ${number} | **b** |\n`.repeat(10)}`;
  return `Note ${number}. ${'It says a *little* more, with `code`. '.repeat(number % 6)}`;
}
