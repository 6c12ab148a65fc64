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

const CHANGED_BY_ANSWERS = ['bots', 'groups', 'unreadByBot', 'asks'] as const;

export type CrewLists = ReturnType<typeof createCrewLists>;

/** Asks for the bots and their groups, until they are there. */
export function createCrewLists({ client, state, dispatch, askAgain }: CrewListsOptions) {
  /** What has happened to the crew since each list that is on its way was asked for. */
  const journals = new Set<CrewAction[]>();
  /** How often either list was asked for. */
  let asks = 0;

  async function ask<List>(
    request: (client: ApiClient) => Promise<List>,
  ): Promise<{ list: List } & OnItsWay> {
    const asked = state.get();
    const since: CrewAction[] = [];
    journals.add(since);
    asks += 1;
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

  async function loadQuietly(): Promise<void> {
    await Promise.all([loadGroups(), loadBots()]);
  }

  async function reloadBots(): Promise<void> {
    dispatch({ type: 'bots/loading' });
    await loadQuietly();
  }

  return {
    reloadBots,
    /** A failure that is shown stays until there is an answer, with its "Try again" in its place. */
    loadQuietly,
    /**
     * Carries out a change and takes in how the crew is by its answer. Whatever has crossed that may
     * be newer or older: then the orchestrator is asked once more.
     */
    async carryOut<Answer>(
      request: () => Promise<Answer>,
      take: (answer: Answer, isCrossed: boolean) => void,
    ): Promise<Answer> {
      const before = { ...state.get(), asks };
      const answer = await request();
      const now = { ...state.get(), asks };
      const isCrossed = CHANGED_BY_ANSWERS.some((part) => now[part] !== before[part]);
      take(answer, isCrossed);
      if (isCrossed) void reloadBots();
      return answer;
    },
    /** A list that is on its way may have counted this already, or not; one that is there `hasCounted`. */
    countAgain(hasCounted: boolean): void {
      if (hasCounted || journals.size > 0) void loadBots();
    },
    happened(action: CrewAction): void {
      if (action.type === 'bots/loaded' || action.type === 'groups/loaded') return;
      for (const journal of journals) journal.push(action);
    },
  };
}
