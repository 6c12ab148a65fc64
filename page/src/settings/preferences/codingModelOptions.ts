/*
 * Builds the entries of the coding model list: first the one for the bot's own model, then what
 * toolCapableModels lets through, and last the chosen id if it isn't among those.
 */
import type { ModelOption } from '@tovrane/shared/providers';
import type { SelectOption } from '../../kit/SearchableSelect';
import { toolCapableModels } from '../model/toolCapableModels';

/** Stands for each bot's own model. */
export const INHERIT_CODING_MODEL = '__inherit_coding_model__';

interface CodingModelLabels {
  inherit: string;
  /** For a chosen model that the orchestrator doesn't list any more. */
  current: string;
  unavailable: string;
}

export function codingModelOptions(
  models: readonly ModelOption[],
  chosenId: string | null,
  labels: CodingModelLabels,
): SelectOption[] {
  const offered = toolCapableModels(models, chosenId).map(
    ({ id, label, connectionName, upstreamModelId, available }) => ({
      id,
      label,
      detail: available ? connectionName : `${connectionName} · ${labels.unavailable}`,
      keywords: `${upstreamModelId} ${connectionName}`,
    }),
  );
  // Keeps a saved choice visible: with 'gone' chosen and only 'a' offered, 'gone' is added at the
  // end. For null nothing is added, as the inherit entry covers it.
  const isMissing = chosenId !== null && !offered.some(({ id }) => id === chosenId);
  return [
    { id: INHERIT_CODING_MODEL, label: labels.inherit },
    ...offered,
    ...(isMissing ? [{ id: chosenId, label: labels.current }] : []),
  ];
}
