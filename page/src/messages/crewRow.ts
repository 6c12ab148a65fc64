import { sanitizePublicSpeech } from '@tovrane/shared/public-speech';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { Translate } from '../text/createTranslation';
import { formatTimeLabel } from './formatTimeLabel';
import { shortenSandboxPaths } from './sandboxPaths';

/** A bot as the crew's list shows it. */
export interface CrewRow {
  id: string;
  bot: BotWithSandbox;
  /** The newest thing said, or the bot's role. */
  preview: string;
  timeLabel: string;
}

export function buildCrewRow(bot: BotWithSandbox, translate: Translate): CrewRow {
  const newest = bot.thread?.preview;
  const said = newest ? sanitizePublicSpeech(newest.text) : '';
  return {
    id: bot.id,
    bot,
    preview: shortenSandboxPaths(said, translate('tools.path')).trim() || bot.role,
    timeLabel: newest ? formatTimeLabel(newest.createdAt) : '',
  };
}
