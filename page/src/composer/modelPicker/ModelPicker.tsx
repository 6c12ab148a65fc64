import { Button, ListBox } from '@heroui/react';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { memo } from 'react';
import { Autocomplete, useFilter } from 'react-aria-components/Autocomplete';
import { Header } from 'react-aria-components/Header';
import { InlineSelect } from '../../kit/InlineSelect';
import { SearchBox } from '../../kit/SearchBox';
import { Spinner } from '../../kit/Spinner';
import { useRoomDialogs } from '../../navigation/DialogsContext';
import type { Translate } from '../../text/createTranslation';
import type { MessageKey } from '../../text/messages';
import { useT } from '../../text/translation';
import {
  catalogSummary,
  groupModelsByConnection,
  modelSelectionText,
  providerKindLabel,
  resolveModelSelection,
} from '../model/modelSelection';
import { useBotSetting } from '../useBotSetting';
import { ModelOptionRow } from './ModelOptionRow';
import { useModelCatalog, type ModelCatalogState } from './useModelCatalog';

const STATUS_TEXTS: Record<ModelCatalogState['status'], MessageKey> = {
  loading: 'composer.model.loading',
  ready: 'composer.model.choose',
  empty: 'composer.model.none',
  error: 'composer.model.catalogDown',
};

const catalogStatusText = (status: ModelCatalogState['status'], t: Translate) =>
  t(STATUS_TEXTS[status]);

/** The model that the bot answers with. It stays as it is while somebody writes. */
export const ModelPicker = memo(function ModelPicker({ bot }: { bot: BotWithSandbox }) {
  const t = useT();
  const { catalogVersion } = useRoomDialogs();
  const { catalog, reload } = useModelCatalog(catalogVersion);
  const { value: modelRef, choose, failure } = useBotSetting(bot, 'modelId', catalogVersion);
  const selection = resolveModelSelection(catalog, modelRef);
  const selectedModelId = selection.kind === 'model' ? selection.model.id : null;
  const isReady = catalog.status === 'ready';
  const { label, notice } = isReady
    ? modelSelectionText(selection, t)
    : { label: catalogStatusText(catalog.status, t), notice: null };
  const failureText = failure && t('composer.model.saveFailed', { reason: failure.message });

  function pick(id: unknown) {
    const picked = catalog.models.find((model) => model.id === id);
    if (picked?.available && picked.id !== selectedModelId) void choose(picked.id);
  }

  return (
    <div
      data-model-picker
      data-model-picker-state={catalog.status}
      data-model-picker-selected={selectedModelId ?? undefined}
      data-model-picker-selection={selection.kind}
      data-model-picker-via-default={selection.kind === 'model' && selection.viaDefault}
      data-model-picker-catalog={catalogSummary(catalog, t) || undefined}
      className="flex min-w-0 items-center gap-1"
    >
      {catalog.status === 'loading' && (
        <Spinner color="current" aria-label={t('composer.model.loadingLabel')} />
      )}
      {failureText && (
        <span role="alert" title={failureText} className="max-w-40 truncate text-xs text-danger">
          {failureText}
        </span>
      )}
      {catalog.status === 'error' && (
        <>
          <span role="status" className="sr-only">
            {catalog.message}
          </span>
          <Button
            size="sm"
            variant="ghost"
            aria-label={t('composer.model.retryLabel')}
            onPress={reload}
          >
            {t('composer.model.retry')}
          </Button>
        </>
      )}
      {notice && (
        <span role="status" className="sr-only">
          {notice}
        </span>
      )}
      <InlineSelect
        aria-label={t('composer.model.label')}
        value={selectedModelId}
        onChange={pick}
        isDisabled={!isReady}
      >
        <InlineSelect.Trigger
          className={
            notice ? 'text-warning-soft-foreground' : 'text-muted data-hovered:text-foreground'
          }
        >
          <span title={notice ?? undefined} className="max-w-65 truncate">
            {label}
          </span>
          <InlineSelect.Indicator />
        </InlineSelect.Trigger>
        <InlineSelect.Popover
          placement="top end"
          className="tovrane-bot-context flex w-[min(420px,100vw-32px)] flex-col overflow-hidden"
        >
          <ModelList catalog={catalog} />
        </InlineSelect.Popover>
      </InlineSelect>
    </div>
  );
});

function ModelList({ catalog }: { catalog: ModelCatalogState }) {
  const t = useT();
  const { contains } = useFilter({ sensitivity: 'base' });
  return (
    <Autocomplete filter={contains}>
      <SearchBox
        autoFocus
        fullWidth
        variant="secondary"
        label={t('composer.model.label')}
        groupLabel={t('composer.model.search')}
        placeholder={t('composer.model.searchPlaceholder')}
        className="p-2 pb-1"
      />
      <ListBox
        aria-label={t('composer.model.available')}
        className="scrollbar max-h-80 overflow-y-auto"
        renderEmptyState={() => (
          <p className="px-3 py-6 text-center text-sm text-muted">{t('composer.model.noMatch')}</p>
        )}
      >
        {groupModelsByConnection(catalog.models).map((group) => (
          <ListBox.Section key={group.connectionId} id={group.connectionId}>
            <Header className="px-2 pt-2 pb-1 text-xs text-muted">
              {group.connectionName} · {providerKindLabel(group.kind, t)}
            </Header>
            {group.models.map((model) => (
              <ModelOptionRow
                key={model.id}
                model={model}
                isDefault={model.id === catalog.defaultModelId}
              />
            ))}
          </ListBox.Section>
        ))}
      </ListBox>
    </Autocomplete>
  );
}
