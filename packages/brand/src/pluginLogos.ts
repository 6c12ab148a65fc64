const SLUGS = ['gmail'];

const LOGOS = new Map(
  SLUGS.map((slug) => [slug, new URL(`../assets/plugins/${slug}.svg`, import.meta.url).href]),
);

/** A well-known service's picture, by the slug of its plugin. */
export const pluginLogoBySlug = (slug: string): string | undefined => LOGOS.get(slug);
