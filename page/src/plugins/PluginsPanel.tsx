import { Skeleton } from '@heroui/react';
import { useCallback, useEffect, useState, type ReactNode } from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { shellBridgeClient } from '../bridge/bridgeClients';
import { LoadFailure } from '../kit/LoadFailure';
import { useStore } from '../store/store';
import { useT } from '../text/translation';
import { ADD_CUSTOM_KEY, createPlugins } from './createPlugins';
import { CustomServerForm } from './CustomServerForm';
import { loadPlugins } from './loadPlugins';
import { PluginAccessEditor } from './PluginAccessEditor';
import { pluginActions } from './pluginActions';
import { PluginList, type PluginSearch } from './PluginList';
import type { PluginRow } from './pluginRows';

type Page =
  /** The way back leads to what was pressed: a row's key, or the form's. */
  | { kind: 'list'; cameFrom: string | null }
  | { kind: 'adding' }
  | { kind: 'access'; serverId: string };

const ADDED: Page = { kind: 'list', cameFrom: ADD_CUSTOM_KEY };

interface PluginsPanelProps {
  botId?: string | null;
}

/** Every plugin: what it does now, which bots may use it, and how to get another. */
export function PluginsPanel({ botId = null }: PluginsPanelProps) {
  const client = useApiClient();
  const [plugins] = useState(() =>
    createPlugins({ actions: pluginActions(client), openBrowser: shellBridgeClient.open }),
  );
  const load = useCallback(
    () => plugins.open(() => loadPlugins(client, botId)),
    [plugins, client, botId],
  );
  useEffect(load, [load]);
  useEffect(() => plugins.close, [plugins]);

  const state = useStore(plugins.state);
  const [search, setSearch] = useState<PluginSearch>({ query: '', category: null });
  const [page, setPage] = useState<Page>({ kind: 'list', cameFrom: null });
  const manageAccess = useCallback((serverId: string) => setPage({ kind: 'access', serverId }), []);
  const install = useCallback(
    (row: PluginRow) => {
      // Its card goes to another place, and the focus along.
      setPage({ kind: 'list', cameFrom: row.key });
      return plugins.install(row);
    },
    [plugins],
  );
  const backFrom = (cameFrom: string) => setPage({ kind: 'list', cameFrom });

  if (state.view === 'loading') return <LoadingCards />;
  if ('failure' in state.view) {
    return <LoadFailure text={state.view.failure} onRetry={load} />;
  }
  const { rows, bots } = state.view;

  const managed =
    page.kind === 'access' ? rows.find(({ server }) => server?.id === page.serverId) : undefined;
  if (managed?.server) {
    const { key, name, server } = managed;
    return (
      <PageInstead key={server.id}>
        <PluginAccessEditor
          name={name}
          access={server.access}
          bots={bots}
          isManagedElsewhere={server.backend === 'COMPOSIO'}
          isBusy={state.busy.has(key)}
          problem={state.problems.get(key)}
          onCancel={() => backFrom(key)}
          onSave={async (access) => {
            if (await plugins.setAccess(managed, access)) backFrom(key);
          }}
        />
      </PageInstead>
    );
  }
  if (page.kind === 'adding') {
    return (
      <PageInstead>
        <CustomServerForm
          isBusy={state.busy.has(ADD_CUSTOM_KEY)}
          problem={state.problems.get(ADD_CUSTOM_KEY)}
          onCancel={() => backFrom(ADD_CUSTOM_KEY)}
          onSubmit={async (form) => {
            const isAdded = await plugins.addCustom(form);
            // Whoever went elsewhere meanwhile stays there.
            if (isAdded) setPage((now) => (now === page ? ADDED : now));
            return isAdded;
          }}
        />
      </PageInstead>
    );
  }
  return (
    <PluginList
      rows={rows}
      state={state}
      plugins={plugins}
      search={search}
      onSearchChange={(next) => {
        setSearch(next);
        // A card that the search brings back must not take the focus from its field.
        setPage({ kind: 'list', cameFrom: null });
      }}
      cameFrom={page.kind === 'list' ? page.cameFrom : null}
      onAddServer={() => {
        plugins.forgetProblem(ADD_CUSTOM_KEY);
        setPage({ kind: 'adding' });
      }}
      onInstall={install}
      onManageAccess={manageAccess}
    />
  );
}

const showFromTop = (page: HTMLElement | null) => page?.scrollIntoView();

/** Stands in the list's place. */
const PageInstead = ({ children }: { children: ReactNode }) => (
  <div ref={showFromTop}>{children}</div>
);

function LoadingCards() {
  const t = useT();
  return (
    <div role="status" aria-label={t('plugins.loading')} className="grid gap-2.5 sm:grid-cols-2">
      {Array.from({ length: 6 }, (_, index) => (
        <div key={index} className="flex gap-3 rounded-2xl border border-border p-3.5">
          <Skeleton className="size-8 rounded-lg" />
          <div className="flex flex-1 flex-col justify-center gap-2">
            <Skeleton className="h-2.5 w-1/2 rounded-full" />
            <Skeleton className="h-2.5 w-3/4 rounded-full" />
          </div>
        </div>
      ))}
    </div>
  );
}
