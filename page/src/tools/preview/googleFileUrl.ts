export type ResourceKind = 'email' | 'document' | 'spreadsheet' | 'slides';

const FOLDERS = { document: 'document', spreadsheet: 'spreadsheets', slides: 'presentation' };

/** The address of a Google file, when it is one: it comes from a bot, and the person will open it. */
export function googleFileUrl(address: string | undefined, kind: ResourceKind): string | undefined {
  if (!address || kind === 'email' || !URL.canParse(address)) return undefined;
  const url = new URL(address);
  const isGoogleFile =
    url.origin === 'https://docs.google.com' &&
    !url.username &&
    !url.password &&
    new RegExp(`^/${FOLDERS[kind]}/d/[\\w-]+(?:/|$)`).test(url.pathname);
  return isGoogleFile ? url.href : undefined;
}
