import type { ApiFailure } from '../../api/apiFailure';
import type { Translate } from '../../text/createTranslation';
import type { MessageKey } from '../../text/messages';

const TEXTS: Partial<Record<ApiFailure['code'], MessageKey>> = {
  CONFIGURATION: 'bots.botProfileForm.thisAppIsNotConnected',
  NETWORK: 'bots.botProfileForm.theServerCouldNotBe',
  UNAUTHORIZED: 'bots.botProfileForm.yourSessionHasEndedSign',
  NOT_FOUND: 'bots.botProfileForm.thisBotNoLongerExists',
  INVALID_REQUEST: 'bots.botProfileForm.someOfTheseValuesWere',
  CONTRACT: 'bots.botProfileForm.theServerSentAnAnswer',
};

/** What a person reads when something they did with a bot failed. */
export function apiFailureText(failure: ApiFailure, translate: Translate): string {
  const key = TEXTS[failure.code];
  return key ? translate(key) : failure.message;
}

/** Where a group is what may be gone. */
export const groupFailureText: typeof apiFailureText = (failure, translate) =>
  failure.code === 'NOT_FOUND' ? failure.message : apiFailureText(failure, translate);
