import type { UpdateUserSettingsBody } from '@tovrane/shared/rest';
import { useState } from 'react';
import { updateAccountSettings } from '../../account/accountSettings';
import { useApiClient } from '../../api/ApiClientContext';
import { useT } from '../../text/translation';

/** Saves what one row sets, and holds what that row has to say when it didn't work. */
export function useSaveAccountSetting() {
  const t = useT();
  const client = useApiClient();
  const [isFailed, setFailed] = useState(false);

  async function save(patch: UpdateUserSettingsBody): Promise<boolean> {
    setFailed(false);
    try {
      await updateAccountSettings(client, patch);
      return true;
    } catch {
      setFailed(true);
      return false;
    }
  }

  return { error: isFailed ? t('settings.saveFailed') : null, save };
}
