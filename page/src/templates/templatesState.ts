// Where somebody is in the templates dialog, and what they have filled in so far.
import type { Template, TemplateInstallResponse } from '@tovrane/shared/templates';
import type { TemplatesTarget } from '../account/ExperienceContext';
import { INITIAL_BROWSE_STATE, type BrowseState } from './browseTemplates';
import { normalizeTemplatePrefill } from './model/normalizeTemplatePrefill';

export type TemplatesView =
  | { kind: 'browse' }
  /** `from` is the crew whose member this is. */
  | { kind: 'detail'; id: string; from: string | null }
  | { kind: 'setup' | 'connections' | 'added'; id: string };

/** What the person tells a crew before it is added. */
export interface InstallDraft {
  goal: string;
  context: string;
  /** The plugins that the crew may use. */
  serverIds: readonly string[];
}

const EMPTY_INSTALL_DRAFT: InstallDraft = { goal: '', context: '', serverIds: [] };

/** How far one crew has come. It goes on while somebody looks at another. */
export interface CrewSetup {
  draft: InstallDraft;
  /** What stood there before anybody typed. */
  prefill: InstallDraft;
  /** The same for each attempt with the same draft: the orchestrator adds nobody twice. */
  idempotencyKey: string;
  install: 'idle' | 'running' | 'failed';
  /** Once it has been added. */
  added?: { installation: TemplateInstallResponse; firstTask: string };
}

export interface TemplatesState {
  view: TemplatesView;
  browse: BrowseState;
  /** By the crew's template. */
  setups: ReadonlyMap<string, CrewSetup>;
}

const newSetup = (draft: InstallDraft, prefill = draft): CrewSetup => ({
  draft,
  prefill,
  idempotencyKey: crypto.randomUUID(),
  install: 'idle',
});

export const openedAt = ({ id, setup, prefill }: TemplatesTarget): TemplatesState => ({
  view: initialTemplatesView(id, setup),
  browse: INITIAL_BROWSE_STATE,
  setups: new Map(
    id === null
      ? []
      : [[id, newSetup({ ...EMPTY_INSTALL_DRAFT, ...normalizeTemplatePrefill(prefill) })]],
  ),
});

function initialTemplatesView(id: string | null, setup: boolean): TemplatesView {
  if (id === null) return { kind: 'browse' };
  return setup ? { kind: 'setup', id } : { kind: 'detail', id, from: null };
}

function changeSetup(
  state: TemplatesState,
  id: string,
  change: (setup: CrewSetup) => CrewSetup,
): TemplatesState {
  const setup = state.setups.get(id) ?? newSetup(EMPTY_INSTALL_DRAFT);
  return { ...state, setups: new Map(state.setups).set(id, change(setup)) };
}

/** A crew that was added meanwhile is not set up again. */
function showSetup(state: TemplatesState, id: string): TemplatesState {
  const kind = state.setups.get(id)?.added ? 'added' : 'setup';
  return { ...state, view: { kind, id } };
}

export const templateSteps = {
  browse: (state: TemplatesState, browse: BrowseState): TemplatesState => ({ ...state, browse }),
  showLibrary: (state: TemplatesState): TemplatesState => ({ ...state, view: { kind: 'browse' } }),
  open: (state: TemplatesState, id: string, from: string | null = null): TemplatesState => ({
    ...state,
    view: { kind: 'detail', id, from },
  }),

  setUp: (state: TemplatesState, id: string): TemplatesState =>
    showSetup(
      changeSetup(state, id, (setup) =>
        setup.install === 'failed' ? { ...setup, install: 'idle' } : setup,
      ),
      id,
    ),
  edit: (state: TemplatesState, id: string, draft: InstallDraft): TemplatesState =>
    changeSetup(state, id, ({ prefill }) => newSetup(draft, prefill)),
  connect: (state: TemplatesState, id: string): TemplatesState => ({
    ...state,
    view: { kind: 'connections', id },
  }),
  backToSetup: showSetup,
  /** A plugin that was disconnected shows as not chosen, so no crew must get it either. */
  keepConnected(state: TemplatesState, connectedIds: readonly string[]): TemplatesState {
    let next = state;
    for (const [id, { draft, prefill, install, added }] of state.setups) {
      const serverIds = draft.serverIds.filter((serverId) => connectedIds.includes(serverId));
      if (serverIds.length === draft.serverIds.length || install === 'running' || added) continue;
      next = changeSetup(next, id, () => newSetup({ ...draft, serverIds }, prefill));
    }
    return next;
  },

  startInstall: (state: TemplatesState, id: string): TemplatesState =>
    changeSetup(state, id, (setup) => ({ ...setup, install: 'running' })),
  failInstall: (state: TemplatesState, id: string): TemplatesState =>
    changeSetup(state, id, (setup) => ({ ...setup, install: 'failed' })),
  finishInstall(
    state: TemplatesState,
    { id, starterTask }: Pick<Template, 'id' | 'starterTask'>,
    installation: TemplateInstallResponse,
  ): TemplatesState {
    const { view } = state;
    const next = changeSetup(state, id, (setup) => ({
      ...setup,
      install: 'idle',
      added: { installation, firstTask: starterTask },
    }));
    // Whoever went elsewhere meanwhile stays there.
    return view.kind === 'setup' && view.id === id ? showSetup(next, id) : next;
  },
  writeFirstTask: (state: TemplatesState, id: string, firstTask: string): TemplatesState =>
    changeSetup(state, id, (setup) => ({
      ...setup,
      ...(setup.added && { added: { ...setup.added, firstTask } }),
    })),
};
