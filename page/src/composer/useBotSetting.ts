import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useState } from 'react';
import type { ApiFailure } from '../api/apiFailure';
import { useCrew } from '../live/CrewContext';

/** A setting of the bot that changes at once, and goes back when it can't be saved. */
export function useBotSetting<Key extends 'modelId' | 'approvalMode'>(
  bot: BotWithSandbox,
  key: Key,
) {
  type Value = BotWithSandbox[Key];
  const { saveBot } = useCrew();
  const [chosen, setChosen] = useState<Value | null>(null);
  const [failure, setFailure] = useState<ApiFailure | null>(null);

  async function choose(value: Value) {
    setChosen(value);
    setFailure(null);
    const result = await saveBot(bot.id, { [key]: value });
    // Something else may have been chosen since.
    setChosen((current) => (current === value ? null : current));
    if (!result.ok) setFailure(result.failure);
  }

  return { value: chosen ?? bot[key], choose, failure, clearFailure: () => setFailure(null) };
}
