import { useAccountSettings } from '../account/accountSettings';
import { lazyDialog } from '../navigation/lazyDialog';

const SettingsSheet = lazyDialog(
  ({ settingsOpen }) => settingsOpen,
  async () => (await import('./SettingsSheet')).SettingsSheet,
);

/** Keeps the account's settings for the whole room, also while the sheet is closed. */
export function SettingsDialog() {
  useAccountSettings();
  return <SettingsSheet />;
}
