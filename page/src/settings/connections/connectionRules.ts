// What a connection, its key and its models must be like before they are sent.
import {
  FIXED_ENDPOINT_PROVIDER_KINDS,
  ProviderEndpointSchema,
  UpstreamModelIdSchema,
  type CreatableProviderKind,
  type ProviderConnectionWithModels,
  type ProviderKind,
  type ProviderModel,
} from '@tovrane/shared/providers';
import type {
  CreateProviderConnectionBody,
  CreateProviderModelBody,
  VoiceProvider,
} from '@tovrane/shared/rest';
import type { Translate } from '../../text/createTranslation';
import { providerLabel } from './connectionTexts';

export interface ConnectionForm {
  kind: CreatableProviderKind;
  name: string;
  /** Kept while another kind is looked at. */
  endpoint: string;
  apiKey: string;
}

export const EMPTY_CONNECTION_FORM: ConnectionForm = {
  kind: 'openai',
  name: '',
  endpoint: '',
  apiKey: '',
};

/** The first thing that is wrong, as a text to show. */
export function validateConnectionDraft(form: ConnectionForm, t: Translate): string | null {
  const name = form.name.trim();
  const endpoint = form.endpoint.trim();
  if (!name) return t('settings.connectionDraft.name');
  if (name.length > 64) return t('settings.connectionDraft.nameTooLong');
  if (form.kind !== 'custom') {
    const provider = providerLabel(form.kind, t);
    return endpoint ? t('settings.connectionDraft.fixedEndpoint', { provider }) : null;
  }
  if (!endpoint) return t('settings.connectionDraft.endpointMissing');
  if (!ProviderEndpointSchema.safeParse(endpoint).success) {
    return t('settings.connectionDraft.endpointInvalid');
  }
  return null;
}

export function connectionBody({
  kind,
  name,
  endpoint,
  apiKey,
}: ConnectionForm): CreateProviderConnectionBody {
  return {
    kind,
    name: name.trim(),
    ...(kind === 'custom' && { endpoint: endpoint.trim() }),
    ...(apiKey.trim() && { apiKey: apiKey.trim() }),
  };
}

export function validateApiKey(key: string, t: Translate): string | null {
  const { length } = key.trim();
  if (length === 0) return t('settings.apiKey.missing');
  return length > 512 ? t('settings.apiKey.tooLong') : null;
}

export interface ModelDraft extends Pick<
  ProviderModel,
  'upstreamModelId' | 'label' | 'capabilities'
> {
  contextWindow: string;
}

export const EMPTY_MODEL_FORM: ModelDraft = {
  upstreamModelId: '',
  label: '',
  contextWindow: '',
  capabilities: { tools: true, vision: true, reasoning: true },
};

export const modelFormFromModel = ({
  upstreamModelId,
  label,
  contextWindow,
  capabilities,
}: ProviderModel): ModelDraft => ({
  upstreamModelId,
  label,
  contextWindow: String(contextWindow),
  capabilities,
});

/** The first thing that is wrong, as a text to show. */
export function validateModelDraft(form: ModelDraft, t: Translate): string | null {
  const id = form.upstreamModelId.trim();
  const label = form.label.trim();
  if (!id) return t('settings.modelDraft.idMissing');
  if (!UpstreamModelIdSchema.safeParse(id).success) return t('settings.modelDraft.idInvalid');
  if (!label) return t('settings.modelDraft.labelMissing');
  if (label.length > 128) return t('settings.modelDraft.labelTooLong');
  if (parseContextWindow(form.contextWindow) === null)
    return t('settings.modelDraft.contextWindow');
  return null;
}

/** Also as people write it: 128,000, 128_000 or 128 000. */
export function parseContextWindow(text: string): number | null {
  const digits = text.replaceAll(/[,_\s]/g, '');
  const tokens = /^\d+$/.test(digits) ? Number(digits) : 0;
  return tokens > 0 && tokens <= 100_000_000 ? tokens : null;
}

/** Of a form that passes `validateModelDraft`. */
export const modelBody = (form: ModelDraft): CreateProviderModelBody => ({
  upstreamModelId: form.upstreamModelId.trim(),
  label: form.label.trim(),
  contextWindow: parseContextWindow(form.contextWindow) ?? 1,
  capabilities: form.capabilities,
});

const RANKED_KINDS: readonly ProviderKind[] = ['tovrane', ...FIXED_ENDPOINT_PROVIDER_KINDS];

function rankOf({ kind }: ProviderConnectionWithModels): number {
  const rank = RANKED_KINDS.indexOf(kind);
  return rank < 0 ? RANKED_KINDS.length : rank;
}

/** The one that is always there first, then the built-in providers, then the rest by name. */
export const sortConnections = (connections: readonly ProviderConnectionWithModels[]) =>
  connections.toSorted(
    (one, other) => rankOf(one) - rankOf(other) || one.name.localeCompare(other.name),
  );

interface ProviderChoice {
  kind: CreatableProviderKind;
  isConnected: boolean;
}

/**
 * Only "custom" may be there more than once. The speech provider comes once it is known: one that
 * somebody has chosen meanwhile must not turn into another.
 */
export const providerChoices = (
  connections: readonly ProviderConnectionWithModels[],
  voiceProvider: VoiceProvider | null,
): ProviderChoice[] =>
  [
    ...FIXED_ENDPOINT_PROVIDER_KINDS,
    'custom' as const,
    ...(voiceProvider ? [voiceProvider] : []),
  ].map((kind) => ({
    kind,
    isConnected: kind !== 'custom' && connections.some((connection) => connection.kind === kind),
  }));
