import { useAccountSettings } from '../account/accountSettings';
import { useCrew } from '../live/CrewContext';
import { lazyDialog } from '../navigation/lazyDialog';

const SettingsSheet = lazyDialog(
  ({ settingsOpen }) => settingsOpen,
  async () => (await import('./SettingsSheet')).SettingsSheet,
);

/** Keeps the account's settings for the whole room, also while the sheet is closed. */
export function SettingsDialog() {
  useAccountSettings(useCrew().askAgain);
  return <SettingsSheet />;
}
