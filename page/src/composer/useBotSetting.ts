import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useState } from 'react';
import type { ApiFailure } from '../api/apiFailure';
import { useCrew } from '../live/CrewContext';

/**
 * A setting of the bot that changes at once, and goes back when it can't be saved. Why it could not
 * is told until the next choice, or the next revision of what there is to choose from.
 */
export function useBotSetting<Key extends 'modelId' | 'approvalMode'>(
  bot: BotWithSandbox,
  key: Key,
  revision = 0,
) {
  type Value = BotWithSandbox[Key];
  const { saveBot } = useCrew();
  const [chosen, setChosen] = useState<Value | null>(null);
  const [failed, setFailed] = useState<{ revision: number; failure: ApiFailure } | null>(null);

  // From here on the bot's record tells, which another window may change again.
  if (chosen !== null && chosen === bot[key]) setChosen(null);

  async function choose(value: Value) {
    setChosen(value);
    setFailed(null);
    const result = await saveBot(bot.id, { [key]: value });
    // Something else may have been chosen since.
    setChosen((current) => (current === value ? null : current));
    if (!result.ok) setFailed({ revision, failure: result.failure });
  }

  const failure = failed?.revision === revision ? failed.failure : null;
  return { value: chosen ?? bot[key], choose, failure };
}
