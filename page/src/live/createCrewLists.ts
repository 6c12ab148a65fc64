import type { ApiClient } from '../api/ApiClient';
import { toApiFailure } from '../api/apiFailure';
import { listBots, listGroups } from '../api/bots';
import { createLoader, type AskAgain } from '../store/createLoader';
import type { Store } from '../store/store';
import type { CrewAction, OnItsWay } from './crewReducer';
import type { CrewState } from './crewState';

interface CrewListsOptions {
  client: ApiClient;
  state: Store<CrewState>;
  dispatch(action: CrewAction): void;
  askAgain: AskAgain;
}

/** Asks for the bots and their groups, until they are there. */
export function createCrewLists({ client, state, dispatch, askAgain }: CrewListsOptions) {
  /** What has happened to the crew since each list that is on its way was asked for. */
  const journals = new Set<CrewAction[]>();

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

  const loadBots = createLoader({
    request: () => ask(listBots),
    loaded({ list, ...onItsWay }) {
      dispatch({ type: 'bots/loaded', bots: list, ...onItsWay });
    },
    failed: (error) => dispatch({ type: 'bots/failed', error: toApiFailure(error) }),
    askAgain,
  });
  const loadGroups = createLoader({
    request: () => ask(listGroups),
    loaded({ list, ...onItsWay }) {
      dispatch({ type: 'groups/loaded', groups: list, ...onItsWay });
    },
    // The groups stay as they were.
    failed() {},
    askAgain,
  });

  return {
    async reloadBots(): Promise<void> {
      dispatch({ type: 'bots/loading' });
      await Promise.all([loadGroups(), loadBots()]);
    },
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
