import { useAccountSettings } from '../account/accountSettings';
import { lazyRoomDialog } from '../navigation/lazyRoomDialog';

const SettingsSheet = lazyRoomDialog(
  async () => (await import('./SettingsSheet')).SettingsSheet,
  ({ settingsOpen, onSettingsOpenChange }) => settingsOpen && (() => onSettingsOpenChange(false)),
);

/** Keeps the account's settings for the whole room, also while the sheet is closed. */
export function SettingsDialog() {
  useAccountSettings();
  return <SettingsSheet />;
}
