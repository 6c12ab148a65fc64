import type { ApiFailure } from '../../api/apiFailure';
import type { Translate } from '../../text/createTranslation';
import { apiFailureText } from './apiFailureText';

/** Why a message, or the marker of a topic, is still there. */
export function messageDeleteFailureText(
  failure: ApiFailure,
  bot: string,
  translate: Translate,
): string {
  if (failure.code === 'CONFLICT') return translate('delete.busy', { bot });
  if (failure.code === 'NOT_FOUND') return translate('delete.gone');
  return apiFailureText(failure, translate);
}
