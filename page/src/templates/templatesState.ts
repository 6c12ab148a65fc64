// Where somebody is in the templates dialog, and what they have filled in so far.
import type { Template, TemplateInstallResponse } from '@tovrane/shared/templates';
import type { TemplatesTarget } from '../navigation/ExperienceContext';
import { ALL_TEMPLATES, type BrowseState } from './browseTemplates';
import { normalizeTemplatePrefill } from './model/normalizeTemplatePrefill';

export type TemplatesView =
  | { kind: 'browse' }
  /** `from` is the crew whose member this is. */
  | { kind: 'detail'; id: string; from: string | null }
  | { kind: 'setup'; id: string }
  | { kind: 'connections'; id: string }
  | { kind: 'added'; id: string; installation: TemplateInstallResponse };

/** What the person tells a crew before it is added. */
export interface InstallDraft {
  goal: string;
  context: string;
  /** The plugins that the crew may use. */
  serverIds: readonly string[];
}

const EMPTY_INSTALL_DRAFT: InstallDraft = { goal: '', context: '', serverIds: [] };

export interface TemplatesState {
  view: TemplatesView;
  browse: BrowseState;
  draft: InstallDraft;
  draftTemplateId: string | null;
  /** The same for each attempt with the same draft: the orchestrator adds nobody twice. */
  idempotencyKey: string;
  install: 'idle' | 'running' | 'failed';
  firstTask: string;
}

const newKey = () => crypto.randomUUID();

export const openedAt = ({ id, setup, prefill }: TemplatesTarget): TemplatesState => ({
  view: viewOf(id, setup),
  browse: ALL_TEMPLATES,
  draft: { ...EMPTY_INSTALL_DRAFT, ...normalizeTemplatePrefill(prefill) },
  draftTemplateId: id,
  idempotencyKey: newKey(),
  install: 'idle',
  firstTask: '',
});

function viewOf(id: string | null, setup: boolean): TemplatesView {
  if (id === null) return { kind: 'browse' };
  return setup ? { kind: 'setup', id } : { kind: 'detail', id, from: null };
}

const edit = (state: TemplatesState, draft: InstallDraft): TemplatesState => ({
  ...state,
  draft,
  idempotencyKey: newKey(),
  install: 'idle',
});

export const templateSteps = {
  browse: (state: TemplatesState, browse: BrowseState): TemplatesState => ({ ...state, browse }),
  showLibrary: (state: TemplatesState): TemplatesState => ({ ...state, view: { kind: 'browse' } }),
  open: (state: TemplatesState, id: string, from: string | null = null): TemplatesState => ({
    ...state,
    view: { kind: 'detail', id, from },
  }),

  /** What was written for one crew is not meant for the next. */
  setUp(state: TemplatesState, id: string): TemplatesState {
    const view: TemplatesView = { kind: 'setup', id };
    if (state.draftTemplateId === id) {
      return { ...state, view, install: state.install === 'failed' ? 'idle' : state.install };
    }
    return { ...edit(state, EMPTY_INSTALL_DRAFT), view, draftTemplateId: id };
  },
  edit,
  connect: (state: TemplatesState, id: string): TemplatesState => ({
    ...state,
    view: { kind: 'connections', id },
  }),
  backToSetup: (state: TemplatesState, id: string): TemplatesState => ({
    ...state,
    view: { kind: 'setup', id },
  }),
  /** A plugin that was disconnected shows as not chosen, so the crew must not get it either. */
  keepConnected(state: TemplatesState, connectedIds: readonly string[]): TemplatesState {
    const serverIds = state.draft.serverIds.filter((id) => connectedIds.includes(id));
    return serverIds.length === state.draft.serverIds.length
      ? state
      : edit(state, { ...state.draft, serverIds });
  },

  startInstall: (state: TemplatesState): TemplatesState => ({ ...state, install: 'running' }),
  failInstall: (state: TemplatesState): TemplatesState => ({ ...state, install: 'failed' }),
  finishInstall: (
    state: TemplatesState,
    { id, starterTask }: Template,
    installation: TemplateInstallResponse,
  ): TemplatesState => ({
    ...state,
    view: { kind: 'added', id, installation },
    install: 'idle',
    firstTask: starterTask,
  }),
  writeFirstTask: (state: TemplatesState, firstTask: string): TemplatesState => ({
    ...state,
    firstTask,
  }),
};
