import { useCrew } from '../live/CrewContext';
import { lazyDialog } from '../navigation/lazyDialog';
import { useAccountSettings } from '../account/accountSettings';

const SettingsSheet = lazyDialog(
  ({ settingsOpen }) => settingsOpen,
  async () => (await import('./SettingsSheet')).SettingsSheet,
);

/** Keeps the account's settings for the whole room, also while the sheet is closed. */
export function SettingsDialog() {
  useAccountSettings(useCrew().connection.status !== 'reconnecting');
  return <SettingsSheet />;
}
