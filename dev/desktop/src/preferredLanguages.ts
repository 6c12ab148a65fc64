/** The person's languages as tags, such as "fr-CA", from the locale that the system was given. */
export function preferredLanguages(env: NodeJS.ProcessEnv): string[] {
  const locale = env['LC_ALL'] || env['LC_MESSAGES'] || env['LANG'] || '';
  const names = [...(env['LANGUAGE']?.split(':') ?? []), locale];
  const tags = names
    .map((name) => name.replace(/[.@].*$/, '').replaceAll('_', '-'))
    .filter((name) => /^[a-z]{2,3}(-[a-z0-9]+)*$/i.test(name));
  return tags.length > 0 ? [...new Set(tags)] : ['en-US'];
}
