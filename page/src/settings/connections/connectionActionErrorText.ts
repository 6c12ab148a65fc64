import type { ApiFailure } from '../../api/apiFailure';
import { errorBodyField } from '../../api/errorBody';
import type { Translate } from '../../text/createTranslation';

/** The orchestrator's own reason, unless it is too long to be one. */
function serverDetailMessage(detail: string | undefined): string | null {
  const reason = errorBodyField(detail, 'message')?.trim();
  return reason && reason.length <= 400 ? reason : null;
}

/** `action` completes "Could not …". */
export function connectionActionErrorText(
  { code, message, detail }: ApiFailure,
  action: string,
  t: Translate,
): string {
  const reason = serverDetailMessage(detail);
  switch (code) {
    case 'CONFLICT':
      return reason
        ? t('settings.action.conflictBecause', { action, reason })
        : t('settings.action.conflict', { action });
    case 'INVALID_REQUEST':
      return reason ?? t('settings.action.refused', { action });
    case 'UNAUTHORIZED':
      return t('settings.action.unauthorized');
    case 'NOT_FOUND':
      return t('settings.action.gone');
    case 'NETWORK':
      return t('settings.action.network');
    default:
      return t('settings.action.failed', { action, reason: message });
  }
}
