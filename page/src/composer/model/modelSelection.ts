// Which model a bot uses, and how the composer says so.
import type {
  ListModelOptionsResponse,
  ModelOption,
  ProviderKind,
} from '@tovrane/shared/providers';
import type { Translate } from '../../text/createTranslation';
import type { MessageKey } from '../../text/messages';

type ModelSelection =
  | { kind: 'model'; model: ModelOption; viaDefault: boolean }
  /** The bot follows the person's default, and there is none that it can use. */
  | { kind: 'unset' }
  /** The bot names a model that is gone. */
  | { kind: 'missing' };

export function resolveModelSelection(
  { models, defaultModelId }: ListModelOptionsResponse,
  modelRef: string | null,
): ModelSelection {
  const viaDefault = !modelRef || modelRef === 'default';
  const modelId = viaDefault ? defaultModelId : modelRef;
  const model = models.find(({ id }) => id === modelId);
  if (model) return { kind: 'model', model, viaDefault };
  return { kind: viaDefault ? 'unset' : 'missing' };
}

export function modelSelectionText(selection: ModelSelection, t: Translate) {
  switch (selection.kind) {
    case 'model': {
      const { model, viaDefault } = selection;
      return {
        label: viaDefault ? t('composer.model.viaDefault', { model: model.label }) : model.label,
        notice: modelAvailabilityNotice(model, t),
      };
    }
    case 'unset':
      return {
        label: t('composer.model.noDefault'),
        notice: t('composer.model.noDefault.notice'),
      };
    case 'missing':
      return { label: t('composer.model.missing'), notice: t('composer.model.missing.notice') };
  }
}

const CONNECTION_NOTICES: Record<ModelOption['connectionState'], MessageKey> = {
  NEEDS_CREDENTIAL: 'composer.model.noKey',
  DISABLED: 'composer.model.off',
  ACTIVE: 'composer.model.unavailable',
};

/** Why the model can't answer now. */
export const modelAvailabilityNotice = (model: ModelOption, t: Translate): string | null =>
  model.available
    ? null
    : t(CONNECTION_NOTICES[model.connectionState], { connection: model.connectionName });

interface ModelGroup {
  connectionId: string;
  connectionName: string;
  kind: ProviderKind;
  models: ModelOption[];
}

export function groupModelsByConnection(models: readonly ModelOption[]): ModelGroup[] {
  const groups = new Map<string, ModelGroup>();
  for (const model of models) {
    const { connectionId, connectionName, kind } = model;
    const group = groups.get(connectionId);
    if (group) group.models.push(model);
    else groups.set(connectionId, { connectionId, connectionName, kind, models: [model] });
  }
  return [...groups.values()].toSorted(
    (one, other) =>
      one.connectionName.localeCompare(other.connectionName) ||
      (one.connectionId < other.connectionId ? -1 : 1),
  );
}

const PROVIDER_NAMES: Record<Exclude<ProviderKind, 'custom'>, string> = {
  anthropic: 'Anthropic',
  openai: 'OpenAI',
  openrouter: 'OpenRouter',
  tovrane: 'Tovrane',
  elevenlabs: 'ElevenLabs',
  fish: 'Fish Audio',
};

export const providerKindLabel = (kind: ProviderKind, t: Translate): string =>
  kind === 'custom' ? t('composer.model.custom') : PROVIDER_NAMES[kind];

const CAPABILITY_LABELS = [
  ['tools', 'settings.model.tools'],
  ['vision', 'settings.model.vision'],
  ['reasoning', 'settings.model.reasoning'],
] as const;

export const capabilityLabels = (
  { capabilities }: Pick<ModelOption, 'capabilities'>,
  t: Translate,
): string[] =>
  CAPABILITY_LABELS.flatMap(([capability, label]) => (capabilities[capability] ? t(label) : []));

/** The whole list in one line, to be read from outside the page. */
export const catalogSummary = (
  { models, defaultModelId }: ListModelOptionsResponse,
  t: Translate,
): string =>
  models
    .map((model) =>
      [
        model.connectionName,
        model.upstreamModelId,
        model.label,
        capabilityLabels(model, t).join(','),
        modelAvailabilityNotice(model, t) ?? 'available',
        model.id === defaultModelId ? 'default' : '',
      ].join('|'),
    )
    .join(';;');
