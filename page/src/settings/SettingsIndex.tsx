import { LogOut } from 'lucide-react';
import { useSession } from '../account/SessionContext';
import { ListView } from '../kit/ListView';
import { useT } from '../text/translation';
import { AccountSummary } from './AccountSummary';
import { ABOUT_PANE, SETTINGS_PANES, type SettingsPane } from './settingsPanes';

/** Whoever comes back from the pane finds the focus on its row. */
const settingsRowId = ({ id }: SettingsPane) => `tovrane-settings-row-${id}`;

interface SettingsIndexProps {
  onOpen(pane: SettingsPane): void;
  onClose(): void;
}

export function SettingsIndex({ onOpen, onClose }: SettingsIndexProps) {
  const t = useT();
  const { user, signOut } = useSession();

  const row = (pane: SettingsPane) => (
    <ListView.Item
      key={pane.id}
      id={settingsRowId(pane)}
      icon={pane.icon}
      label={t(`settings.pane.${pane.id}`)}
      onPress={() => onOpen(pane)}
    />
  );

  return (
    <div className="mx-auto flex w-full max-w-145 flex-col gap-6">
      <h2 className="sr-only">{t('settings.title')}</h2>
      <div className="flex px-4 pb-2">
        <AccountSummary user={user} isHeading />
      </div>
      <ListView aria-label={t('settings.sections')}>{SETTINGS_PANES.map(row)}</ListView>
      <ListView aria-label={t('settings.pane.about')}>{row(ABOUT_PANE)}</ListView>
      <ListView aria-label={t('account.logout')}>
        <ListView.Item
          icon={LogOut}
          className="rtl:[&_svg]:-scale-x-100"
          label={t('account.logout')}
          trailing={<></>}
          onPress={() => {
            onClose();
            signOut();
          }}
        />
      </ListView>
    </div>
  );
}
