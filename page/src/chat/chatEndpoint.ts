import type { CredentialBag } from '@tovrane/shared/bridge';
import { API_ROUTES, resolveRoute } from '@tovrane/shared/rest';
import { buildUrl } from '../api/requestUrl';
import type { MessageKey } from '../text/messages';
import { translate } from '../text/translation';

/** Where a bot's conversation is held. */
export interface ChatEndpoint {
  url: string;
  headers: Record<string, string>;
}

/** Asked for every request, so that a sign-in or another address counts from the next one on. */
export type FindChatEndpoint = () => Promise<ChatEndpoint>;

/** Its message is for the person. */
export class ChatEndpointError extends Error {
  override readonly name = 'ChatEndpointError';

  constructor(message: MessageKey) {
    super(translate(message));
  }
}

export function resolveChatEndpoint(credentials: CredentialBag, botId: string): ChatEndpoint {
  const address = credentials.orchestratorBaseUrl?.trim();
  const token = credentials.orchestratorToken?.trim();
  if (!address || !token) {
    throw new ChatEndpointError('chat.chatEndpoint.credentialsNotConfigured');
  }
  const { path } = resolveRoute(API_ROUTES.bots.chat, { id: botId });
  if (!URL.canParse(address)) throw new ChatEndpointError('chat.chatEndpoint.urlNotValid');
  if (!['http:', 'https:'].includes(new URL(address).protocol)) {
    throw new ChatEndpointError('chat.chatEndpoint.urlMustUseHttp');
  }
  return {
    url: buildUrl(address, path),
    headers: { Authorization: `Bearer ${token}`, 'x-tovrane-wire-version': '2' },
  };
}
