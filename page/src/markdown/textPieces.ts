// Finds in a text what people shouldn't have to read as it stands: where files
// are on a bot's computer, and the names of other bots.
import type { Bot } from '@tovrane/shared/models';
import { SANDBOX_PATH } from '../messages/sandboxPaths';

export type MentionBot = Pick<Bot, 'id' | 'name' | 'avatarColor'>;

interface PlainPiece {
  kind: 'text';
  value: string;
}

type SandboxPathPiece = PlainPiece | { kind: 'path'; value: string };
type BotMentionPiece = PlainPiece | { kind: 'mention'; value: string; bot: MentionBot };

export const splitSandboxPaths = (text: string): SandboxPathPiece[] =>
  splitAt(text, SANDBOX_PATH, ([value]) => ({ kind: 'path', value }));

/** Several bots of one name are never meant: nobody could tell which. */
export function splitBotMentions(text: string, bots: readonly MentionBot[]): BotMentionPiece[] {
  return createMentionSplitter(bots)(text);
}

/** The same for many texts: the names are looked through once. */
export function createMentionSplitter(
  bots: readonly MentionBot[],
): (text: string) => BotMentionPiece[] {
  const nameOf = (bot: MentionBot) => bot.name.trim().toLowerCase();
  const bearers = new Map<string, number>();
  for (const bot of bots) bearers.set(nameOf(bot), (bearers.get(nameOf(bot)) ?? 0) + 1);
  const named = bots
    .filter((bot) => nameOf(bot) && bearers.get(nameOf(bot)) === 1)
    .map((bot) => ({ name: nameOf(bot), bot }))
    .toSorted((one, other) => other.name.length - one.name.length);
  if (named.length === 0) return (text) => [{ kind: 'text', value: text }];

  const names = named.map(({ name }) => `(${name.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&')})`);
  const mention = new RegExp(
    String.raw`(?<![\p{L}\p{M}\p{N}_])@(?:${names.join('|')})(?![\p{L}\p{M}\p{N}_])`,
    'giu',
  );
  return (text) =>
    splitAt(text, mention, ([value, ...groups]) => ({
      kind: 'mention',
      value,
      bot: named[groups.findIndex((group) => group !== undefined)]!.bot,
    }));
}

function splitAt<Found>(
  text: string,
  pattern: RegExp,
  found: (match: RegExpExecArray) => Found,
): (PlainPiece | Found)[] {
  const pieces: (PlainPiece | Found)[] = [];
  let end = 0;
  for (const match of text.matchAll(pattern)) {
    if (match.index > end) pieces.push({ kind: 'text', value: text.slice(end, match.index) });
    pieces.push(found(match));
    end = match.index + match[0].length;
  }
  if (end < text.length || pieces.length === 0)
    pieces.push({ kind: 'text', value: text.slice(end) });
  return pieces;
}
