import type { ConnectionState, ProviderConnection, ProviderKind } from '@tovrane/shared/providers';
import type { Translate } from '../../text/createTranslation';
import type { MessageKey } from '../../text/messages';

const PROVIDER_NAMES = {
  openai: 'OpenAI',
  anthropic: 'Anthropic',
  openrouter: 'OpenRouter',
  tovrane: 'Tovrane',
};

const PROVIDER_KEYS = {
  custom: 'settings.provider.custom',
  elevenlabs: 'settings.provider.elevenlabs',
  fish: 'settings.provider.fish',
} as const;

export const providerLabel = (kind: ProviderKind, t: Translate): string =>
  kind in PROVIDER_NAMES
    ? PROVIDER_NAMES[kind as keyof typeof PROVIDER_NAMES]
    : t(PROVIDER_KEYS[kind as keyof typeof PROVIDER_KEYS]);

interface StatePresentation {
  badge: MessageKey;
  line: MessageKey;
  color: 'success' | 'warning' | 'default';
}

export const CONNECTION_STATES: Record<ConnectionState, StatePresentation> = {
  ACTIVE: {
    badge: 'settings.connection.active',
    line: 'settings.connection.active.line',
    color: 'success',
  },
  NEEDS_CREDENTIAL: {
    badge: 'settings.connection.needsKey',
    line: 'settings.connection.needsKey.line',
    color: 'warning',
  },
  DISABLED: {
    badge: 'settings.connection.disabled',
    line: 'settings.connection.disabled.line',
    color: 'default',
  },
};

export function apiKeyStatusText(
  { hasCredential, credentialSetAt }: Pick<ProviderConnection, 'hasCredential' | 'credentialSetAt'>,
  t: Translate,
  locale: string,
): string {
  if (!hasCredential) return t('settings.key.none');
  if (!credentialSetAt) return t('settings.key.stored');
  return t('settings.key.storedOn', { date: credentialSetAt.toLocaleDateString(locale) });
}

export function contextWindowText(tokens: number, t: Translate): string {
  if (tokens >= 1_000_000) {
    return t('settings.model.contextMillions', { value: Math.round(tokens / 100_000) / 10 });
  }
  if (tokens >= 1000) {
    return t('settings.model.contextThousands', { value: Math.round(tokens / 1000) });
  }
  return t('settings.model.context', { value: tokens });
}
