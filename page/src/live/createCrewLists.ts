import type { ApiClient } from '../api/ApiClient';
import { isRetryableCode, toApiFailure } from '../api/apiFailure';
import { listBots, listGroups } from '../api/bots';
import { createLoader } from '../store/createLoader';
import type { Store } from '../store/store';
import type { CrewAction, OnItsWay } from './crewReducer';
import type { CrewState } from './crewState';
import { reconnectDelayMs, waitFor, type WsClientOptions } from './WsClient';

interface CrewListsOptions {
  client: ApiClient;
  state: Store<CrewState>;
  dispatch(action: CrewAction): void;
  isConnected(): boolean;
  wait?: WsClientOptions['wait'];
}

/** Asks for the bots and their groups, until they are there. */
export function createCrewLists({
  client,
  state,
  dispatch,
  isConnected,
  wait = waitFor,
}: CrewListsOptions) {
  /** What has happened to the crew since each list that is on its way was asked for. */
  const journals = new Set<CrewAction[]>();
  const refused = new Set<() => Promise<void>>();
  let refusals = 0;

  async function ask<List>(
    request: (client: ApiClient) => Promise<List>,
  ): Promise<{ list: List } & OnItsWay> {
    const asked = state.get();
    const since: CrewAction[] = [];
    journals.add(since);
    try {
      return { list: await request(client), asked, since };
    } finally {
      journals.delete(since);
    }
  }

  function arrived(load: () => Promise<void>): void {
    refused.delete(load);
    refusals = 0;
  }

  /** Without it the crew would stay wrong until something else happens to it. */
  async function askAgain(load: () => Promise<void>, error: unknown): Promise<void> {
    if (!isRetryableCode(toApiFailure(error).code)) return;
    refused.add(load);
    refusals += 1;
    await wait(reconnectDelayMs(refusals));
    loadRefused();
  }

  function loadRefused(): void {
    if (!isConnected()) return;
    for (const load of refused) {
      refused.delete(load);
      void load();
    }
  }

  const loadBots = createLoader({
    request: () => ask(listBots),
    loaded({ list, ...onItsWay }) {
      arrived(loadBots);
      dispatch({ type: 'bots/loaded', bots: list, ...onItsWay });
    },
    failed(error) {
      dispatch({ type: 'bots/failed', error: toApiFailure(error) });
      void askAgain(loadBots, error);
    },
  });
  const loadGroups = createLoader({
    request: () => ask(listGroups),
    loaded({ list, ...onItsWay }) {
      arrived(loadGroups);
      dispatch({ type: 'groups/loaded', groups: list, ...onItsWay });
    },
    // The groups stay as they were.
    failed: (error) => void askAgain(loadGroups, error),
  });

  return {
    async reloadBots(): Promise<void> {
      dispatch({ type: 'bots/loading' });
      await Promise.all([loadGroups(), loadBots()]);
    },
    /** To be called when there is a connection again. */
    loadRefused,
    loadGroups,
    /** A list that is on its way may have counted this already, or not. */
    countAgain(): void {
      if (journals.size > 0) void loadBots();
    },
    happened(action: CrewAction): void {
      if (action.type === 'bots/loaded' || action.type === 'groups/loaded') return;
      for (const journal of journals) journal.push(action);
    },
  };
}
