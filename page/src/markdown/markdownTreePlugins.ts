import { defaultRemarkPlugins, type StreamdownProps } from 'streamdown/core';
import {
  botMentionPlugin,
  htmlTextPlugin,
  imageTextPlugin,
  lineBreakPlugin,
  linkSchemePlugin,
  sandboxPathPlugin,
} from './markdownPlugins';
import type { MentionBot } from './textPieces';

type TreePlugins = NonNullable<StreamdownProps['remarkPlugins']>;

const WITHOUT_MENTIONS = [
  ...Object.values(defaultRemarkPlugins),
  htmlTextPlugin,
  lineBreakPlugin,
  sandboxPathPlugin,
  linkSchemePlugin,
  imageTextPlugin,
] as TreePlugins;

let latest = { bots: [] as readonly MentionBot[], names: '', plugins: WITHOUT_MENTIONS };

/**
 * The same list for all texts until a bot is renamed, comes or goes. The crew's records
 * change whenever a bot starts to think, and a new list has every text parsed again.
 */
export function markdownTreePlugins(bots: readonly MentionBot[] = []): TreePlugins {
  if (bots.length === 0) return WITHOUT_MENTIONS;
  if (bots === latest.bots) return latest.plugins;
  const names = JSON.stringify(bots.map(({ id, name }) => [id, name]));
  const plugins =
    names === latest.names
      ? latest.plugins
      : ([...WITHOUT_MENTIONS, botMentionPlugin(bots)] as TreePlugins);
  latest = { bots, names, plugins };
  return plugins;
}
