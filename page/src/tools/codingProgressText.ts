/*
 * Picks one message by the kind of a progress report and fills it with what the report knows. Each
 * kind has a more general wording, or undefined, for when a detail such as the title, the action
 * or the model is missing. The translate function is handed in, and the same one is passed on to
 * name the tool of a step.
 */
import type { CodingTaskProgress } from '../messages/codingTaskProgress';
import type { Translate } from '../text/createTranslation';
import { toolTitle } from './model/toolNames';

/** How far a coding task is; undefined when there is nothing to tell. */
export function codingProgressText(
  progress: CodingTaskProgress,
  translate: Translate,
): string | undefined {
  const { kind, step, maxSteps: max, title, modelLabel } = progress;
  // The messages take a string, so a connector without a name leaves its place in the sentence
  // empty.
  const connector = progress.connectorName ?? '';
  switch (kind) {
    case 'waiting_local_permission':
      return title
        ? translate('tools.coding.waitingLocalPermission', { connector, title })
        : translate('tools.coding.waitingLocalPermissionGeneric', { connector });
    case 'resumed':
      return translate('tools.coding.resumedLocal', { connector });
    case 'step': {
      const action = toolTitle(progress, translate);
      if (!action) {
        // A maximum of 0 means that no total is known: step 3 of 9 reads “Step 3/9”, step 3 of 0
        // just “Step 3”.
        return max > 0
          ? translate('tools.coding.step', { step, max })
          : translate('tools.coding.localStep', { step });
      }
      return max > 0
        ? translate('tools.coding.stepAction', { step, max, action })
        : translate('tools.coding.localStepAction', { step, action });
    }
    case 'started':
      // Without a model label there is no sentence to fill, and translate isn't called.
      return modelLabel && translate('tools.coding.starting', { model: modelLabel });
    case 'finished':
      return undefined;
  }
}
