// What the palettes offer for a query.
import type { Bot } from '@tovrane/shared/models';
import type { ToolInfo } from '@tovrane/shared/rest';
import type { Translate } from '../../text/createTranslation';
import type { MessageKey } from '../../text/messages';

export interface ComposerCommand {
  name: 'new';
  label: MessageKey;
  summary: MessageKey;
}

export const NEW_TOPIC_COMMAND: ComposerCommand = {
  name: 'new',
  label: 'composer.command.newTopic',
  summary: 'composer.command.newTopic.hint',
};

export const matchCommand = (
  commands: readonly ComposerCommand[],
  draft: string,
): ComposerCommand | null => commands.find(({ name }) => `/${name}` === draft.trim()) ?? null;

/** Whether one of the texts begins as the query does. */
const begins = (query: string, ...texts: string[]) =>
  texts.some((text) => text.toLowerCase().startsWith(query.toLowerCase()));

export const filterPaletteCommands = (
  commands: readonly ComposerCommand[],
  query: string,
  t: Translate,
) => commands.filter(({ name, label }) => begins(query, name, t(label)));

export const filterPaletteTools = (tools: readonly ToolInfo[], query: string) =>
  tools.filter(({ alias, name, label }) => begins(query, alias, name, label));

export const filterMentionBots = <Mentioned extends Pick<Bot, 'name' | 'role'>>(
  bots: readonly Mentioned[],
  query: string,
) => bots.filter(({ name, role }) => begins(query.trim(), name, role));

/** One line on what the tool does. */
export function toolSummaryText(
  { summary, description, reach }: Pick<ToolInfo, 'summary' | 'description' | 'reach'>,
  t: Translate,
): string {
  const [firstSentence = ''] = description.trim().split(/(?<=[.!?])\s/);
  return (
    summary.trim() ||
    firstSentence ||
    t(reach === 'sensitive' ? 'composer.tool.asksApproval' : 'composer.tool.runsDirectly')
  );
}
