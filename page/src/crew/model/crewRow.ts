import { sanitizePublicSpeech } from '@tovrane/shared/public-speech';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { Translate } from '../../text/createTranslation';
import { formatTimeLabel } from '../../messages/formatTimeLabel';
import { plainLine } from '../../messages/plainLine';

/** A bot as the crew's list shows it. */
export interface CrewRow {
  id: string;
  bot: BotWithSandbox;
  /** How the newest thing said begins, on one line, or the bot's role. */
  preview: string;
  timeLabel: string;
}

/** Fills the widest sidebar. A screen reader says all of it with every row. */
const LONGEST_PREVIEW = 160;

export function buildCrewRow(bot: BotWithSandbox, translate: Translate): CrewRow {
  const newest = bot.thread?.preview;
  const said = newest ? sanitizePublicSpeech(newest.text) : '';
  return {
    id: bot.id,
    bot,
    preview: beginning(plainLine(said, translate('tools.path'))) || bot.role,
    timeLabel: newest ? formatTimeLabel(newest.createdAt) : '',
  };
}

function beginning(line: string): string {
  if (line.length <= LONGEST_PREVIEW) return line;
  // It may end in the middle of an emoji.
  const cut = line.slice(0, LONGEST_PREVIEW).replace(/[\uD800-\uDBFF]$/, '');
  return `${cut.trimEnd()}…`;
}
