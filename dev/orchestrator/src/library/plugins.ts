import type { McpDirectoryEntry } from '@tovrane/shared/rest';

type Line = [slug: string, name: string, category: string, authType: 'NONE' | 'OAUTH2' | 'HEADER'];

const LINES: Line[] = [
  ['github', 'GitHub', 'Development', 'OAUTH2'],
  ['gmail', 'Gmail', 'Communication', 'OAUTH2'],
  ['google-calendar', 'Google Calendar', 'Productivity', 'OAUTH2'],
  ['notion', 'Notion', 'Productivity', 'OAUTH2'],
  ['weather', 'Weather', 'Everyday', 'NONE'],
  ['sentry', 'Sentry', 'Development', 'HEADER'],
];

export const PLUGIN_DIRECTORY: readonly McpDirectoryEntry[] = LINES.map(
  ([slug, name, category, authType]) => ({
    slug,
    name,
    category,
    authType,
    iconUrl: null,
    backend: 'DIRECT',
  }),
);
