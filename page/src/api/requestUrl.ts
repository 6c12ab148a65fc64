import { API_PREFIX } from '@tovrane/shared/rest';
import { ApiRequestError, apiFailure } from './apiFailure';

/** An instant goes as ISO text, a list with commas between; an absent value stays out. */
export type Query = Record<
  string,
  string | number | boolean | Date | readonly string[] | undefined
>;

/** The address of a route's path. An orchestrator may live under a path of its own. */
export function buildUrl(baseUrl: string, path: string, query: Query = {}): string {
  const url = new URL(`.${API_PREFIX}${path}`, webAddress(baseUrl));
  for (const [name, value] of Object.entries(query)) {
    if (value === undefined) continue;
    url.searchParams.set(name, value instanceof Date ? value.toISOString() : String(value));
  }
  return url.href;
}

function webAddress(text: string): URL {
  let url: URL;
  try {
    url = new URL(text.endsWith('/') ? text : `${text}/`);
  } catch {
    throw new ApiRequestError(
      apiFailure('CONFIGURATION', 'api.apiClient.theServerAddressInSettings'),
    );
  }
  if (url.protocol !== 'http:' && url.protocol !== 'https:') {
    throw new ApiRequestError(
      apiFailure('CONFIGURATION', 'api.apiClient.theServerAddressMustStart'),
    );
  }
  return url;
}
