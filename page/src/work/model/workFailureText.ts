import { WorkErrorCodeSchema, type WorkErrorCode } from '@tovrane/shared/work';
import type { ApiFailure } from '../../api/apiFailure';
import { errorBodyCode, errorBodyField } from '../../api/errorBody';
import type { MessageKey } from '../../text/messages';
import { translate } from '../../text/translation';

const WORK_ERROR_KEYS: Record<WorkErrorCode, MessageKey> = {
  PROJECT_NOT_EMPTY: 'work.error.projectNotEmpty',
  TASK_UNASSIGNED: 'work.error.taskUnassigned',
  TASK_NOT_STARTABLE: 'work.error.taskNotStartable',
  START_KEY_REUSED: 'work.error.startKeyReused',
};

/** What the orchestrator says of every value that its schema refuses: no help to a person. */
const UNHELPFUL = 'Request payload failed schema validation';

/** Which rule of the work refused the call, if one did. */
function workErrorCode(failure: ApiFailure): WorkErrorCode | null {
  return WorkErrorCodeSchema.safeParse(errorBodyCode(failure.detail)).data ?? null;
}

/** What every screen of the work says about a failed call. */
export function workFailureText(failure: ApiFailure): string {
  const code = workErrorCode(failure);
  if (code) return translate(WORK_ERROR_KEYS[code]);
  if (failure.code === 'INVALID_REQUEST' || failure.code === 'CONFLICT') {
    const message = errorBodyField(failure.detail, 'message');
    if (message !== null && message !== UNHELPFUL) return message;
  }
  return failure.message;
}
