import { lazy, Suspense, useState } from 'react';
import { useDialogs } from '../navigation/DialogsContext';
import { useAccountSettings } from './model/accountSettings';

const SettingsSheet = lazy(() => import('./SettingsSheet'));

/** Keeps the account's settings for the whole room, and fetches the sheet when it is first opened. */
export function SettingsDialog() {
  useAccountSettings();
  const { settingsOpen } = useDialogs();
  const [isNeeded, setNeeded] = useState(settingsOpen);
  if (settingsOpen && !isNeeded) setNeeded(true);
  return (
    isNeeded && (
      <Suspense>
        <SettingsSheet />
      </Suspense>
    )
  );
}
