/*
 * Draws the appearance section of the settings, with a segmented theme picker above the language
 * row. A picked key goes through choose to the theme preference, and the hook that reads this
 * preference feeds the new value back into the control as its selected key, so the component keeps
 * no state of its own.
 */
import { Monitor, Moon, Sun } from 'lucide-react';
import { Segment } from '../../kit/Segment';
import { SettingsRow } from '../../kit/SettingsRow';
import { SettingsSection } from '../../kit/SettingsSection';
import { setThemePreference, useThemePreference } from '../../preferences/theme';
import { useT } from '../../text/translation';
import { LanguageRow } from './LanguageRow';

const THEMES = [
  { id: 'light', icon: Sun, label: 'settings.theme.light' },
  { id: 'dark', icon: Moon, label: 'settings.theme.night' },
  { id: 'system', icon: Monitor, label: 'settings.theme.system' },
] as const;

export function AppearanceRow() {
  const t = useT();
  // The control hands over a key of unknown type. Looking it up in THEMES narrows it to a known
  // id: 'dark' is stored, while a key that matches no entry changes nothing.
  const choose = (key: unknown) => {
    const theme = THEMES.find(({ id }) => id === key);
    if (theme) setThemePreference(theme.id);
  };
  return (
    <SettingsSection title={t('settings.appearance.title')}>
      <SettingsRow
        label={t('settings.theme.label')}
        description={t('settings.theme.description')}
        control={
          <Segment
            size="sm"
            aria-label={t('settings.theme.label')}
            className="grid min-w-66 shrink-0 auto-cols-fr grid-flow-col"
            selectedKey={useThemePreference()}
            onSelectionChange={choose}
          >
            {THEMES.map(({ id, icon: Icon, label }) => (
              <Segment.Item key={id} id={id} className="min-w-0">
                <Icon aria-hidden size={14} className="shrink-0" />
                <span className="truncate">{t(label)}</span>
              </Segment.Item>
            ))}
          </Segment>
        }
      />
      <LanguageRow />
    </SettingsSection>
  );
}
