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

/**
 * The services' own marks, from the icon sets Logos and Simple Icons, both CC0. Neither has one of
 * ahrefs, apollo, attio, context7, deepwiki and mercury: theirs tell what they are for.
 */
export const PLUGIN_LOGOS: ReadonlyMap<string, string> = new Map(
  SLUGS.map((slug) => [slug, new URL(`../assets/plugins/${slug}.svg`, import.meta.url).href]),
);

/** A well-known service's picture, by the slug of its plugin. */
export const pluginLogoBySlug = (slug: string): string | undefined => PLUGIN_LOGOS.get(slug);
