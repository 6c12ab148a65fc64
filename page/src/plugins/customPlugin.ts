/*
 * Checks the form for a server typed in by hand and turns it into the body of an install request.
 * Both steps trim for themselves, so the form keeps its text exactly as typed.
 */
import type { McpTransport } from '@tovrane/shared/enums';
import type { InstallMcpServerBody } from '@tovrane/shared/rest';

import type { MessageKey } from '../text/messages';

/** A server that the directory doesn't know, as it is typed in. */
export interface CustomPluginForm {
  name: string;
  url: string;
  transport: McpTransport;
  bearerToken: string;
}

export const EMPTY_CUSTOM_PLUGIN: CustomPluginForm = {
  name: '',
  url: '',
  transport: 'HTTP',
  bearerToken: '',
};

/** What has to be put right, from top to bottom. */
export const validateCustomPluginForm = ({ name, url }: CustomPluginForm): MessageKey[] => [
  ...(name.trim() ? [] : (['plugins.custom.nameMissing'] as const)),
  ...urlProblems(url.trim()),
];

function urlProblems(url: string): MessageKey[] {
  if (!url) return ['plugins.custom.urlMissing'];
  // Parsing has to be tested before the protocol is read, since `new URL` throws on text such as
  // "acme.test/mcp".
  if (!URL.canParse(url)) return ['plugins.custom.urlInvalid'];
  return new URL(url).protocol === 'https:' ? [] : ['plugins.custom.httpsOnly'];
}

export function customPluginInstallBody(form: CustomPluginForm): InstallMcpServerBody {
  // Blanks trim to an empty string, which spreads to nothing, so the body then has no bearerToken
  // key.
  const bearerToken = form.bearerToken.trim();
  return {
    name: form.name.trim(),
    url: form.url.trim(),
    transport: form.transport,
    ...(bearerToken && { bearerToken }),
  };
}
