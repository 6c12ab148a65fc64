import type { McpDirectoryEntry } from '@tovrane/shared/rest';

type Line = [slug: string, name: string, category: string, authType: 'NONE' | 'OAUTH2' | 'HEADER'];

const LINES: Line[] = [
  ['github', 'GitHub', 'Development', 'OAUTH2'],
  ['gmail', 'Gmail', 'Communication', 'OAUTH2'],
  ['google-calendar', 'Google Calendar', 'Productivity', 'OAUTH2'],
  ['notion', 'Notion', 'Productivity', 'OAUTH2'],
  ['weather', 'Weather', 'Everyday', 'NONE'],
  ['sentry', 'Sentry', 'Development', 'HEADER'],
  ['google-drive', 'Google Drive', 'Productivity', 'OAUTH2'],
  ['linear', 'Linear', 'Development', 'OAUTH2'],
  ['stripe', 'Stripe', 'Finance', 'HEADER'],
  ['typeform', 'Typeform', 'Research', 'OAUTH2'],
  ['tide-tables', 'Tide Tables', 'Everyday', 'NONE'],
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
