import type { ModelOption } from '@tovrane/shared/providers';

/** The models that can code: those that use tools and work now, or are chosen already. */
export const toolCapableModels = (
  models: readonly ModelOption[],
  chosenId: string | null,
): ModelOption[] =>
  models.filter(
    ({ id, available, capabilities }) => capabilities.tools && (available || id === chosenId),
  );
