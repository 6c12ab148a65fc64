const SLUGS = [
  'ahrefs',
  'airtable',
  'amplitude',
  'apify',
  'apollo',
  'asana',
  'atlassian',
  'attio',
  'canva',
  'context7',
  'deepwiki',
  'github',
  'gmail',
  'google-calendar',
  'google-drive',
  'intercom',
  'linear',
  'mercury',
  'miro',
  'mixpanel',
  'monday',
  'neon',
  'notion',
  'otter',
  'posthog',
  'resend',
  'runway',
  'sanity',
  'semrush',
  'sentry',
  'shopify',
  'similarweb',
  'stripe',
  'typeform',
];

/** Marks of our own, one for each service: what it is for, in a colour that people know it by. */
export const PLUGIN_LOGOS: ReadonlyMap<string, string> = new Map(
  SLUGS.map((slug) => [slug, new URL(`../assets/plugins/${slug}.svg`, import.meta.url).href]),
);

/** A well-known service's picture, by the slug of its plugin. */
export const pluginLogoBySlug = (slug: string): string | undefined => PLUGIN_LOGOS.get(slug);
